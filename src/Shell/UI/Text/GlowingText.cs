using Vantorial.Engine;

namespace QV;

/// <summary>Pulses the glow of the label beside it.</summary>
public sealed class GlowingText : Component, IUpdate
{
    /// <summary>The strength, from 0 to 1.</summary>
    [Set] public required float MinGlow { get; set; }
    [Set] public required float MaxGlow { get; set; }

    /// <summary>The change of the strength per second.</summary>
    [Set] public required float Speed { get; set; }

    public void Update()
    {
        var span = MaxGlow - MinGlow;
        var position = span > 0 ? (float)(Clock.Time * Speed % (2 * span)) : 0;
        var label = Object.Need<Label>();
        label.GlowColor = label.GlowColor.WithAlpha(MinGlow + MathF.Min(position, 2 * span - position));
    }
}
