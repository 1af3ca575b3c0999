using System.Collections;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// The way of this battle's damage to the next goal of a high score. When a goal is reached, the bar fills up, starts again, and rises to where
/// the next goal stands.
/// </summary>
public sealed class RaidBossInstanceDamageBar : TemplateAssetElement<RaidBoss>
{
    private const float UpdateDelay = 0.15f, FullSlideDuration = 1;

    private string? _shownId;
    private int _reached;
    private Routine? _rise;

    [Set] public required HudBar Damage { get; init; }

    /// <summary>Where the bar will rise to, behind it.</summary>
    [Set] public required HudBar Gain { get; init; }

    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view)
    {
        var score = model?.ConfigRaidBoss is { IsHighScoreMode: true } ? RaidBossScore.OfBattle(model) : null;
        var (part, reached, isSame) = (score?.Progress ?? 0, score?.Reached ?? 0, model is not null && _shownId == model.Id);
        if (isSame && reached == _reached && part == Gain.Progress) return;
        Stop();
        if (isSame && Object.ActiveInTree) _rise = StartRoutine(Rise(part, hasPassedGoal: reached > _reached));
        else Show(part);
        (_shownId, _reached) = (model?.Id, reached);
    }

    public override void ResetForPool()
    {
        Stop();
        _shownId = null;
    }

    private IEnumerator Rise(float part, bool hasPassedGoal)
    {
        Gain.Show(hasPassedGoal ? 1 : part);
        yield return Wait.Seconds(UpdateDelay);
        if (hasPassedGoal)
        {
            yield return SlideTo(1);
            Damage.Show(0);
            Gain.Show(part);
        }
        yield return SlideTo(part);
    }

    private Tween SlideTo(float part) => this.Count(Damage.Progress, part, Math.Abs(part - Damage.Progress) * FullSlideDuration, Damage.Show);

    private void Show(float part)
    {
        Damage.Show(part);
        Gain.Show(part);
    }

    private void Stop()
    {
        _rise?.Stop();
        this.CancelTweens();
    }
}
