using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// Animates the view of a raid boss beside it. When another player has attacked, that player's hero flies at the boss, and only then the
/// view shows the lost health. It also slides the whole view in and out.
/// </summary>
public sealed class RaidBossInstanceViewAnimator : PoolableObject, IStaticLocalizer
{
    private const float FlightSeconds = 0.45f, ShakeSeconds = 0.3f, ReadingSeconds = 1.2f, FadeSeconds = 0.25f, Shake = 7;

    /// <summary>The speed while more attacks are waiting.</summary>
    private const float FasterSpeed = 5, NormalSpeed = 1;

    private static readonly LocalizedString RAID_BOSS_LIST_ATTACKED_BY_FORMAT = LocalizedString.Create("RAID_BOSS_LIST_ATTACKED_BY_FORMAT", "Attacked by: {0}");

    /// <summary>Updates that wait for their attack. The first one is shown.</summary>
    private readonly Queue<BossUpdate> _queue = [];

    private Routine? _show;
    private RaidBoss? _raidBoss;
    private Vector2? _attackerPlace;

    /// <summary>The part that slides in and out.</summary>
    [Set] public SceneObject? LayoutRoot { get; init; }

    /// <summary>The attacker and the text, which are visible only during an attack.</summary>
    [Set] public required Group Attacker { get; init; }

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label AttackedByText { get; init; }

    /// <summary>The parts that shake when the attacker hits the boss.</summary>
    [Set] public required List<SceneObject> Shaken { get; init; }

    /// <summary>Called when an attacker hits the boss.</summary>
    public Action? OnShakeCallback { get; set; }

    public bool AnimatingBannerView { get; private set; }

    private RaidBossInstanceView View => Object.Need<RaidBossInstanceView>();

    /// <summary>Shows the newest state of the boss, after the attack that has led to it.</summary>
    /// <param name="immediate">Whether to show it without an attack.</param>
    public void Setup(RaidBoss model, AssetLoader? loader, IReadOnlyList<string> withTemplates, bool immediate)
    {
        var isStrike = !immediate && _raidBoss is { } old && IsStrikeOfOthers(old, model);
        _raidBoss = model;
        if (!isStrike && _queue.Count == 0) View.Setup(model, loader, withTemplates);
        else _queue.Enqueue(new(model, loader, withTemplates, isStrike));
        if (_queue.Count > 0 && _show is not { Ended: false }) _show = StartRoutine(ShowAll());
    }

    /// <summary>Slides the view in from the left.</summary>
    public void AnimateBannerViewIn(float duration, float delay, Ease ease, Action completed)
    {
        if (AnimatingBannerView || !LayoutRoot.IsAlive()) return;
        var root = LayoutRoot.Rect;
        root.AnchoredPosition = new(-Rect.Width - 16, 0);
        Slide(root, 0, duration, delay, ease, completed);
    }

    /// <summary>Slides the view out to the left.</summary>
    public void AnimateBannerViewOut(float duration, float delay, Ease ease, Action completed)
    {
        if (!AnimatingBannerView && LayoutRoot.IsAlive()) Slide(LayoutRoot.Rect, -Rect.Width - 16, duration, delay, ease, completed);
    }

    public void Stop()
    {
        _show?.Stop();
        _queue.Clear();
        Attacker.Opacity = 0;
        if (!LayoutRoot.IsAlive()) return;
        LayoutRoot.Rect.CancelTweens();
        (LayoutRoot.Rect.AnchoredPosition, AnimatingBannerView) = (Vector2.Zero, false);
    }

    public override void ResetForPool()
    {
        Stop();
        _raidBoss = null;
    }

    protected override void OnCreated() => Attacker.Opacity = 0;

    /// <summary>Continues after the view was hidden.</summary>
    protected override void OnEnabled()
    {
        Attacker.Opacity = 0;
        if (_queue.Count > 0) _show = StartRoutine(ShowAll());
    }

    private static bool IsStrikeOfOthers(RaidBoss old, RaidBoss now) =>
        old.Id == now.Id && old.Revision != now.Revision && old.CurrentHealthAsDouble > now.CurrentHealthAsDouble
            && now.ConfigRaidBoss is { IsHighScoreMode: false }
        && now.LastStrikeGamer is { } striker && striker.GamerId != ProfileManager.Player?.BasicInfo?.GamerId;

    private void Slide(LayoutRect root, float to, float duration, float delay, Ease ease, Action completed)
    {
        AnimatingBannerView = true;
        root.MoveTo(new Vector2(to, 0), duration, ease, delay, () =>
        {
            AnimatingBannerView = false;
            completed();
        });
    }

    private IEnumerator ShowAll()
    {
        while (_queue.TryPeek(out var update))
        {
            if (update.IsStrike) yield return ShowStrike(update.Boss.LastStrikeGamer!, () => Apply(update));
            else Apply(update);
            _queue.Dequeue();
        }
    }

    private void Apply(BossUpdate update) => View.Setup(update.Boss, update.Loader, update.Templates);

    private IEnumerator ShowStrike(SocialBasicInfo gamer, Action landed)
    {
        Portrait.Show(gamer.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
        AttackedByText.Text = RAID_BOSS_LIST_ATTACKED_BY_FORMAT.Format(gamer.DisplayWithTag);
        var card = Portrait.Rect;
        var place = _attackerPlace ??= card.AnchoredPosition;
        card.AnchoredPosition = place - new Vector2(Object.Rect.Width / 2, 0);
        Attacker.Opacity = 1;
        yield return card.MoveTo(place, FlightSeconds / Speed, Ease.BackIn);
        landed();
        OnShakeCallback?.Invoke();
        yield return ShakeCR(ShakeSeconds / Speed);
        // Further attacks may arrive while the text is read.
        for (float read = 0; read < ReadingSeconds; read += Clock.Delta * Speed) yield return null;
        yield return Attacker.FadeTo(0, FadeSeconds / Speed);
    }

    private float Speed => _queue.Count > 1 ? FasterSpeed : NormalSpeed;

    private IEnumerator ShakeCR(float seconds)
    {
        var places = Shaken.ConvertAll(static part => part.Rect.AnchoredPosition);
        try
        {
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                var aside = new Vector2(World.Random.NextSingle() * 2 - 1, World.Random.NextSingle() * 2 - 1) * Shake;
                foreach (var (part, place) in Shaken.Zip(places)) part.Rect.AnchoredPosition = place + aside;
                yield return null;
                yield return null;
            }
        }
        finally { foreach (var (part, place) in Shaken.Zip(places)) part.Rect.AnchoredPosition = place; }
    }

    private sealed record BossUpdate(RaidBoss Boss, AssetLoader? Loader, IReadOnlyList<string> Templates, bool IsStrike);
}
