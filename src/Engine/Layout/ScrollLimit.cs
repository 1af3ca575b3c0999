namespace Vantorial.Engine;

public enum ScrollLimit
{
    /// <summary>Gives way at the end and springs back.</summary>
    Elastic,

    /// <summary>Stops at the end.</summary>
    Hard,

    None,
}
