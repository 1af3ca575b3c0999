using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A number that flies off whoever was hit, as the format for that hit has it.</summary>
public sealed class Flyoff : Component
{
    [Set] public required Label Number { get; init; }

    /// <summary>Moves the number; formats without a clip of their own use the one that it has.</summary>
    [Set] public required ClipPlayer Motion { get; init; }

    /// <param name="skill">The name of the skill that did it.</param>
    public void Show(FlyoffFormat format, double points, Affinity attacker, string skill = "")
    {
        Number.Text = format.Format(points, attacker.AffinityId, skill);
        Number.Color = Color.Parse(attacker.TextColorHex);
        if (format.Animation is { } animation) Motion.Clip = World.Service<Assets>().Get<AnimationClip>(animation.GetAssetPath());
        Motion.Play();
    }
}
