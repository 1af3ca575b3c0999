using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows attacks of other players: the attacker's leader flies at the boss, and the boss shakes.</summary>
public sealed class RaidBossStrikeView : Component, IStaticLocalizer
{
    private const float FlightSeconds = 0.45f, ShakeSeconds = 0.3f, ReadingSeconds = 1.2f, FadeSeconds = 0.25f, Shake = 7;

    /// <summary>The speed while more attacks are waiting.</summary>
    private const float FasterSpeed = 5;

    private static readonly LocalizedString RAID_BOSS_LIST_ATTACKED_BY_FORMAT = LocalizedString.Create("RAID_BOSS_LIST_ATTACKED_BY_FORMAT", "Attacked by: {0}");

    private readonly Queue<(SocialBasicInfo Gamer, Action Landed)> _strikes = [];
    private Routine? _show;

    /// <summary>The attacker and the text, which are visible only during an attack.</summary>
    [Set] public required Group Attacker { get; init; }

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label AttackedByText { get; init; }

    /// <summary>The boss's figure.</summary>
    [Set] public required SceneObject Target { get; init; }

    /// <param name="landed">Called when the attacker hits the boss.</param>
    public void Show(SocialBasicInfo gamer, Action landed)
    {
        _strikes.Enqueue((gamer, landed));
        if (_show is not { Ended: false }) _show = StartRoutine(ShowAll());
    }

    protected override void OnCreated() => Attacker.Opacity = 0;

    private IEnumerator ShowAll()
    {
        while (_strikes.TryDequeue(out var strike))
        {
            var speed = _strikes.Count > 0 ? FasterSpeed : 1;
            Portrait.Show(strike.Gamer.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
            AttackedByText.Text = RAID_BOSS_LIST_ATTACKED_BY_FORMAT.Format(strike.Gamer.DisplayWithTag);
            var (card, place) = (Portrait.Rect, Portrait.Rect.AnchoredPosition);
            card.AnchoredPosition = place + new Vector2(Object.Rect.Width / 2, 0);
            Attacker.Opacity = 1;
            yield return card.MoveTo(place, FlightSeconds / speed, Ease.BackIn);
            strike.Landed();
            yield return ShakeTarget(ShakeSeconds / speed);
            yield return Wait.Seconds(ReadingSeconds / speed);
            yield return Attacker.FadeTo(0, FadeSeconds / speed);
        }
    }

    private IEnumerator ShakeTarget(float seconds)
    {
        var (rect, place) = (Target.Rect, Target.Rect.AnchoredPosition);
        try
        {
            for (var end = World.Clock.Time + seconds; World.Clock.Time < end;)
            {
                rect.AnchoredPosition = place + new Vector2(World.Random.NextSingle() * 2 - 1, World.Random.NextSingle() * 2 - 1) * Shake;
                yield return null;
                yield return null;
            }
        }
        finally { rect.AnchoredPosition = place; }
    }
}
