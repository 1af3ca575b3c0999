using QV.Wire;

namespace QV.Server;

/// <summary>The path below /api/ that a handler serves.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class PathAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>What the server does for one kind of request. It is made once and keeps nothing.</summary>
public abstract class Handler
{
    internal abstract Record Read(TProtocol body);
}

/// <summary>
/// Serves a player who is signed in. It checks, changes the player and answers; whatever it changed reaches the client
/// by itself, behind the answer. A <see cref="Refusal"/> undoes all of it.
/// </summary>
public abstract class Handler<TAsk, TAnswer> : Handler, IPlayerHandler where TAsk : Record, new() where TAnswer : Record
{
    public abstract TAnswer Answer(TAsk ask, Player player);

    internal sealed override Record Read(TProtocol body) => body.Read<TAsk>();

    Record IPlayerHandler.Answer(Record ask, Player player) => Answer((TAsk)ask, player);
}

internal interface IPlayerHandler
{
    Record Answer(Record ask, Player player);
}

/// <summary>Serves whoever asks: nobody has to be signed in.</summary>
internal interface IOpenHandler
{
    Record Answer(Record ask, Realm realm);
}

/// <summary>Serves nobody where players play: <see cref="ServerOptions.IsDeveloper"/>.</summary>
internal interface IDeveloperTool;

/// <summary>A request that can't be granted: nothing of it is kept, and the client hears the reason.</summary>
public sealed class Refusal(Protocol.Error error) : Exception(error.ErrorDetails)
{
    public Protocol.Error Error => error;

    /// <summary>Reasons of 1000 and above only where the client asks for them: anywhere else they restart the game.</summary>
    public Refusal(Protocol.ErrorReason reason, string details = "") : this(new Protocol.Error(reason, details)) { }
}
