namespace Vantorial.Engine;

public enum ScrollLimit
{
    /// <summary>Content can be dragged beyond its end and springs back.</summary>
    Elastic,

    /// <summary>Content stops at its end.</summary>
    Hard,

    None,
}
