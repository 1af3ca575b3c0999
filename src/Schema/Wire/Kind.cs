namespace QV.Wire;

/// <summary>How values of a type are read and written, for collections.</summary>
public sealed class Kind<T>(TType type, Func<TProtocol, T> read, Action<TProtocol, T> write)
{
    public TType Type => type;
    public Func<TProtocol, T> Read => read;
    public Action<TProtocol, T> Write => write;

    /// <summary>A cached instance for the type. Collections and enums are added on first use.</summary>
    internal static Kind<T>? Known;
}
