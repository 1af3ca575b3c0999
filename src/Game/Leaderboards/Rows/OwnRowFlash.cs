using Vantorial.Engine;

namespace QV;

/// <summary>Lights up the player's own row when the others have appeared.</summary>
public sealed class OwnRowFlash : Component
{
    private const float Delay = 0.45f, Seconds = 0.2f, Brightness = 0.85f;

    public void Play()
    {
        var light = Object.Need<Image>();
        light.FadeTo(Brightness, Seconds, delay: Delay, then: () => light.FadeTo(0, Seconds));
    }
}
