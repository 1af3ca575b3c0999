namespace QV;

public interface IPercentageProvider
{
    /// <summary>From 0 to 1.</summary>
    float Percent { get; }
}
