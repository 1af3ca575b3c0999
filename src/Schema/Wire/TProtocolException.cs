namespace QV.Wire;

/// <summary>Thrown if a record can't be read or written.</summary>
public sealed class TProtocolException(TProtocolException.Kind type, string message, Exception? cause = null) : IOException(message, cause)
{
    public enum Kind { Unknown = 0, InvalidData = 1, NegativeSize = 2, SizeLimit = 3, BadVersion = 4, NotImplemented = 5, DepthLimit = 6 }

    public Kind Type { get; } = type;
}
