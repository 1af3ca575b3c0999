namespace QV;

/// <summary>A component that computes its own colours, such as a tile of the board.</summary>
public interface IBaseIntensity
{
    /// <param name="intensity">0 is black, 1 is the full colour.</param>
    void SetBaseIntensity(float intensity);
    void SetBaseIntensityAlpha(float alpha);
    void SetBaseIntensityAndAlpha(float intensity, float alpha);
}
