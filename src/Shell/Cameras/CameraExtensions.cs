using Vantorial.Engine;

namespace QV;

/// <summary>Computes the visible area and the position of perspective cameras. Angles are in degrees.</summary>
public static class CameraExtensions
{
    public static float FrustumHeightFromDistance(this Camera? camera, float distance) =>
        camera.Live() is { } live ? 2 * distance * Slope(live.FieldOfView) : 0;

    public static float FrustumWidthFromDistance(this Camera? camera, float distance) =>
        camera.Live() is { } live ? live.FrustumHeightFromDistance(distance) * live.Aspect : 0;

    public static float FrustumDistanceFromHeight(this Camera? camera, float height) =>
        camera.Live() is { } live ? height / 2 / Slope(live.FieldOfView) : 0;

    public static float FrustumDistanceFromWidth(this Camera? camera, float width) =>
        camera.Live() is { } live ? live.FrustumDistanceFromHeight(width / live.Aspect) : 0;

    public static float HorizontalFieldOfView(this Camera? camera) =>
        camera.Live() is { } live ? Angle(Slope(live.FieldOfView) * live.Aspect) : 0;

    public static void SetHorizontalFieldOfView(this Camera? camera, float angle)
    {
        if (camera.Live() is { } live) live.FieldOfView = Angle(Slope(angle) / live.Aspect);
    }

    private static float Slope(float angle) => MathF.Tan(float.DegreesToRadians(angle) / 2);

    private static float Angle(float slope) => 2 * float.RadiansToDegrees(MathF.Atan(slope));
}
