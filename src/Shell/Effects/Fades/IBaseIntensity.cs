namespace QV;

/// <summary>A component that mixes its colours itself, such as a tile of the board.</summary>
public interface IBaseIntensity
{
    /// <param name="intensity">From black to white.</param>
    void SetBaseIntensity(float intensity);
    void SetBaseIntensityAlpha(float alpha);
    void SetBaseIntensityAndAlpha(float intensity, float alpha);
}
