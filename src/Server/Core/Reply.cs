namespace QV.Server;

internal readonly record struct Reply(bool Success, byte[] Body)
{
    /// <summary>Called if the response can't be sent.</summary>
    public Action? Lost { get; init; }
}
