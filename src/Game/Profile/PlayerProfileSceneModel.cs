namespace QV;

public sealed class PlayerProfileSceneModel() : PlaceModel(Scene.PlayerProfile, "PLAYER_PROFILE")
{
    public override string Title => $"{PlaceholderTitles.Profile}";

    public static PlayerProfileSceneModel ViewMyProfile() => new();

    public static PlayerProfileSceneModel ViewProfileWithSocialBasicInfo(Profile.SocialBasicInfo player) => new() { GamerId = player.GamerId };

    /// <summary>The player who is shown; null for the signed-in one.</summary>
    public string? GamerId { get; private init; }

    public override string AnalyticsDetailsTuid => GamerId ?? "";
}
