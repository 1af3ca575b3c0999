namespace Vantorial.Engine;

public enum SizeSource
{
    /// <summary>What the object's layout elements ask for.</summary>
    Elements,

    /// <summary>The size that it has.</summary>
    Own,

    /// <summary>What the other children leave over.</summary>
    Rest,
}
