using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a defeat: the cards fall one after another. They rise again if the team is revived.</summary>
public sealed partial class BattleTeamView
{
    /// <summary>Seconds between two cards, and after the last one until the battle continues.</summary>
    private const float FallInterval = 0.06f, FallRest = 0.5f;

    /// <summary>Seconds in which the flash of the last blow disappears.</summary>
    private const float ShockTime = 0.5f;

    private const float ShockOpacity = 0.55f;

    /// <summary>The flash of the last blow, over stage and cards.</summary>
    [Set] public Drawable? Shock { get; init; }

    public IEnumerator? GamerDramaLose() => ShowDefeat();

    public IEnumerator ShowDefeat()
    {
        DismissHeroSkillInfo();
        HealthBar.Drain();
        BattleAudio.Play(BoardSoundEffects.GamerAttacked);
        if (Shock.Live() is { } shock)
        {
            shock.Color = shock.Color.WithAlpha(ShockOpacity);
            shock.FadeTo(0, ShockTime, Vantorial.Engine.Ease.Out);
        }
        foreach (var card in Cards())
        {
            card.Fall();
            yield return Wait.Seconds(FallInterval);
        }
        yield return Wait.Seconds(FallRest);
    }

    public void ShowRevival()
    {
        foreach (var card in Cards()) card.Rise();
    }
}
