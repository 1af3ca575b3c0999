namespace Quorvik.Ostrim;

/// <summary>What has led the player to the installation. Times are in seconds since 1970.</summary>
internal sealed record AndroidReferrerDetails
{
    [JsonProperty("ir")] public string? InstallReferrer { get; init; }
    [JsonProperty("ibts")] public long InstallTs { get; init; }
    [JsonProperty("rcts")] public long ClickTs { get; init; }
}
