using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the hero of an attacking skill before its shots fly: the stage darkens, and the hero casts the skill on a strip of glass.
/// The strip is shorter for the second skill in a row, and left out for further ones.
/// </summary>
public sealed class SkillCutIn : Component
{
    // In seconds.
    private const float InTime = 0.22f, OutTime = 0.17f, CastTime = 0.63f, ShorterBy = 0.3f;

    /// <summary>Seconds until the shots may fly if there is no strip.</summary>
    private const float TimeWithoutStrip = 0.3f;

    /// <summary>Skills are in a row if the pause between them is shorter than this, in seconds.</summary>
    private const float LongestPause = 2.5f;

    /// <summary>The part of the animation that is skipped, in seconds, and its speed.</summary>
    private const float CastStart = 0.3f, CastSpeed = 1.2f;

    /// <summary>The opacity of the shade, and the part of white in the colour of the glass.</summary>
    private const float Darkness = 0.6f, Brightness = 0.15f;

    /// <summary>The distance by which the strip slides in, and out again.</summary>
    private const float Way = 400;

    private readonly Dictionary<HeroAsset, AssetRequest<FigureData>> _figures = [];
    private BattleTeamHero? _lastHero;
    private Routine? _playing;
    private double _lastEnd = double.NegativeInfinity;
    private int _inRow;
    private Vector2 _home;

    [Set] public required Drawable Shade { get; init; }
    [Set] public required LayoutRect Strip { get; init; }

    /// <summary>The glass, in the colour of the hero.</summary>
    [Set] public required Drawable Glass { get; init; }

    [Set] public required Figure Figure { get; init; }
    [Set] public required QKAssetSoundEffect Sound { get; init; }

    /// <summary>Loads the figure of a hero in the background. Without it, the hero's skills have no strip.</summary>
    public void Prepare(BattleTeamHero hero)
    {
        if (hero.ProfileHero?.HeroAsset is { } asset && !_figures.ContainsKey(asset)) StartRoutine(Load(asset));
    }

    /// <summary>Ends when the shots may fly. Calls in the same frame share one strip, since a skill has a shot for each enemy.</summary>
    public IEnumerator Play(BattleTeamHero hero)
    {
        if (_playing is not { Ended: false }) _playing = StartRoutine(Cast(hero));
        yield return _playing.Outcome;
    }

    protected override void OnCreated()
    {
        _home = Strip.AnchoredPosition;
        Hide();
    }

    protected override void OnDestroyed()
    {
        foreach (var figure in _figures.Values) figure.Release(cachePromote: true);
    }

    private IEnumerator Load(HeroAsset asset)
    {
        var request = _figures[asset] = BundleManager.Instance.GetAsset<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated);
        while (!request.Done) yield return null;
        request.Asset?.Sheet.Prepare(World.Screen.Scale * Figure.Transform.LocalScale.X);
    }

    private IEnumerator Cast(BattleTeamHero hero)
    {
        var isRow = Clock.Time - _lastEnd < LongestPause;
        _inRow = isRow ? _inRow + 1 : 0;
        var figure = hero.ProfileHero is { } profileHero && _figures.TryGetValue(profileHero.HeroAsset, out var request) && request.Done ? request.Asset : null;
        // Several attacks of one skill have one strip.
        if (figure is null || _inRow > 1 || (isRow && hero == _lastHero)) yield return Wait.Seconds(TimeWithoutStrip);
        else yield return ShowStrip(hero, figure, _inRow == 0 ? CastTime : CastTime - ShorterBy);
        (_lastHero, _lastEnd) = (hero, Clock.Time);
    }

    private IEnumerator ShowStrip(BattleTeamHero hero, FigureData figure, float seconds)
    {
        var hasCast = false;
        Figure.Data = figure;
        Figure.Speed = CastSpeed;
        Figure.Play("Cast", loops: false, mix: 0);
        Figure.Advance(CastStart);
        Glass.Color = Color.Lerp(hero.AffinityId.GetBaseColor(), Color.White, Brightness);
        Shade.Object.Active = Strip.Object.Active = true;
        // The previous strip may still be sliding out, and would hide this one.
        Shade.CancelTweens();
        Strip.CancelTweens();
        Shade.FadeTo(Darkness, InTime, Ease.Out);
        Strip.AnchoredPosition = _home - new Vector2(Way, 0);
        Strip.MoveTo(_home, InTime, Ease.Out);
        Sound.Play();

        Figure.EventRaised += OnEvent;
        for (var end = Clock.Time + seconds; !hasCast && Clock.Time < end;) yield return null;
        Figure.EventRaised -= OnEvent;
        Shade.FadeTo(0, OutTime, Ease.In);
        Strip.MoveTo(_home + new Vector2(Way, 0), OutTime, Ease.In, then: Hide);

        void OnEvent(string name) => hasCast |= name == "Cast";
    }

    private void Hide()
    {
        Shade.Color = Shade.Color.WithAlpha(0);
        Shade.Object.Active = Strip.Object.Active = false;
    }
}
