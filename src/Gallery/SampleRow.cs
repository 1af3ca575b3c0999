using Vantorial.Engine;

namespace QV;

/// <summary>A row with a loading picture and two texts, for the gallery.</summary>
public sealed class SampleRow : PoolableObject
{
    [Set] public required AsyncImage Icon { get; set; }
    [Set] public required Label Title { get; set; }
    [Set] public required Label Text { get; set; }
}
