namespace QV.Wire;

/// <summary>How values of one type travel, for the collections that hold them.</summary>
public sealed class Kind<T>(TType type, Func<TProtocol, T> read, Action<TProtocol, T> write)
{
    public TType Type => type;
    public Func<TProtocol, T> Read => read;
    public Action<TProtocol, T> Write => write;

    /// <summary>A type has one kind. Those of collections and enumerations are kept here once somebody asked for them.</summary>
    internal static Kind<T>? Known;
}
