namespace QV.Wire;

/// <summary>Kinds of values on the wire.</summary>
public enum TType : byte
{
    Stop = 0, Bool = 2, Byte = 3, Double = 4, I16 = 6, I32 = 8, I64 = 10, String = 11, Struct = 12, Map = 13, Set = 14, List = 15,
}

/// <summary>A record can't be read or written as it stands.</summary>
public sealed class TProtocolException(TProtocolException.Kind type, string message, Exception? cause = null) : IOException(message, cause)
{
    public enum Kind { Unknown = 0, InvalidData = 1, NegativeSize = 2, SizeLimit = 3, BadVersion = 4, NotImplemented = 5, DepthLimit = 6 }

    public Kind Type { get; } = type;
}
