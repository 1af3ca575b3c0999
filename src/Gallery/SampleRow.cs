using Vantorial.Engine;

namespace QV;

/// <summary>For the gallery: a row with a picture that loads and two texts.</summary>
public sealed class SampleRow : PoolableObject
{
    [Set] public required AsyncImage Icon { get; set; }
    [Set] public required Label Title { get; set; }
    [Set] public required Label Text { get; set; }
}
