namespace QV.Server;

/// <summary>
/// An act from an agenda has failed. <see cref="Api"/> runs the request again without it, since the player who sent it has nothing to do with the act.
/// </summary>
internal sealed class FailedActException(string owner, string kind, Exception error) : Exception($"{kind} in the agenda of {owner} failed", error)
{
    public (string Owner, string Kind) Act => (owner, kind);
}
