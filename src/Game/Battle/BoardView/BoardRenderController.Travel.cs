using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sends the energy of matches to heroes. Changes of the board depend on the flights: gems are released when
/// they start, and upgraded when they have landed.
/// </summary>
public sealed partial class BoardRenderController
{
    private readonly Dictionary<BattleTeamHero, Vector3> _teamHeroWorldPos = [];

    /// <param name="ignoreHeroes">Whether to charge no heroes.</param>
    public List<BoardEventTile2Hero> GenerateTile2HeroEvents(BattleTeamView? teamView, IMatchInfo match, bool ignoreHeroes)
    {
        var flights = new List<BoardEventTile2Hero>();
        RenderBoard.SetVFXDurationInMatch(match, _juiceDuration);
        FXSpawned unlock = _ => RenderBoard.KillVFXInMatch(match, LockTag);
        var settle = WhenLanded(match, allowDowngrade: true);
        foreach (var gem in SourcesOf(match))
        {
            var affinity = gem.Affinity;
            var source = RenderBoard.BoardCoordToWorld(gem.Coord);
            var heroes = ignoreHeroes ? [] : Battle.GetTeamHeroesWithAffinity(affinity, ignoreKOd: true);
            foreach (var hero in heroes)
                flights.Add(new(gem, hero, source, GetHeroWorldPos(hero), match, TemplateOf(FlyFX, affinity), unlock, settle));
            if (heroes.Count > 0) continue;
            if (!ignoreHeroes && affinity == AffinityID.Health)
                flights.Add(new(gem, null, source, HealthBarFront(teamView), match, TemplateOf(FlyFX, affinity), unlock + RaiseHealth(), settle));
            else flights.Add(new(gem, null, default, default, match, null, unlock, settle));
        }
        return flights;
    }

    /// <summary>Creates the flights from a crush target to the heroes, at the end of the move.</summary>
    public List<BoardEventTile2Hero> GenerateStored2HeroEvents(BattleTeamView? teamView, IMatchInfo match)
    {
        var affinity = match.PrimaryAffinity;
        var source = GetCrushTargetWorldPos(affinity);
        RenderBoard.SetVFXDurationInMatch(match, _juiceDuration);
        var heroes = Battle.GetTeamHeroesWithAffinity(affinity, ignoreKOd: true);
        if (heroes.Count > 0)
            return [.. heroes.Select(hero => new BoardEventTile2Hero(null, hero, source, GetHeroWorldPos(hero), match,
                TemplateOf(FlyFX, affinity), null, null))];
        return affinity == AffinityID.Health
            ? [new(null, null, source, HealthBarFront(teamView), match, TemplateOf(FlyFX, affinity), RaiseHealth(), null)]
            : [];
    }

    /// <summary>Creates the flight of a collapse to its crush target. It is invisible in modes that don't store matches.</summary>
    public List<BoardEventTile2Hero> GenerateCollapseEvents(BattleTeamView? teamView, MatchGroup match)
    {
        var upgrade = match.InfoGetUpgradeGem()!;
        var affinity = upgrade.BaseAffinity;
        var (target, template, bounce) = (Vector3.Zero, (SceneObject?)null, (MatchBounce?)null);
        if (Data.Settings.EnableStoredGems && HasScreen)
        {
            (target, template) = (GetCrushTargetWorldPos(affinity), TemplateOf(StoreFX, affinity));
            if (MatchBounceFX.Live() is { } original)
            {
                bounce = BounceAt(original, affinity);
                bounce.Configure(RenderBoard, [match], GetBounceTarget(affinity).Transform as LayoutRect, ordered: false);
            }
            RenderBoard.SetVFXDurationInMatch(match, _juiceDuration);
        }
        FXSpawned leave = _ =>
        {
            RenderBoard.KillVFXInMatch(match, LockTag);
            bounce.Live()?.PlayOneShot();
        };
        var source = RenderBoard.BoardCoordToWorld(upgrade.Coord);
        return [new(upgrade, null, source, target, match, template, leave, WhenLanded(match, allowDowngrade: false))];
    }

    // --- Places of heroes

    /// <summary>Returns the middle of the hero's card, or zero without a card.</summary>
    public Vector3 GetHeroWorldPos(BattleTeamHero hero)
    {
        if (_teamHeroWorldPos.TryGetValue(hero, out var position)) return position;
        if (CardOf(hero)?.DisplayText.Live() is not { } text) return Vector3.Zero;
        return _teamHeroWorldPos[hero] = text.Transform.Position;
    }

    public Vector3 GetTeamHeroCenterWorldPos()
    {
        var heroes = TeamView.IsAlive() ? Battle.GetTeamHeroes(ignoreKOd: false, includeProxy: false).ToList() : [];
        if (heroes.Count == 0) return Vector3.Zero;
        var middle = GetHeroWorldPos(heroes[heroes.Count / 2]);
        if (heroes.Count % 2 == 1) return middle;
        var before = GetHeroWorldPos(heroes[heroes.Count / 2 - 1]);
        return new((before.X + middle.X) / 2, (before.Y + middle.Y) / 2, before.Z);
    }

    /// <param name="hero">Null for the rightmost hero.</param>
    public Vector3 GetTeamHeroRightMostWorldPos(BattleTeamHero? hero)
    {
        if (!TeamView.IsAlive()) return Vector3.Zero;
        if (hero is not null) return CardOf(hero)?.Transform.Position ?? Vector3.Zero;
        var cards = Battle.GetTeamHeroes(ignoreKOd: false, includeProxy: false).Select(CardOf).OfType<BattleTeamHeroView>();
        return cards.MaxBy(card => card.Transform.Position.X)?.Transform.Position ?? Vector3.Zero;
    }

    private BattleTeamHeroView? CardOf(BattleTeamHero hero) => TeamView.Live()?.GetTeamHeroView(hero);

    private static Vector3 HealthBarFront(BattleTeamView? teamView) => teamView.Live()?.HealthBar.Live()?.HealthBarFront ?? Vector3.Zero;

    // --- Sources and callbacks of flights

    private static IReadOnlyList<BoardGem> SourcesOf(IMatchInfo match) => match.MatchType switch
    {
        MatchType.Group or MatchType.CriticalStrike => match.MatchGroup?.GetNewestTile() is { } newest ? [newest] : [],
        MatchType.TeamUp => match.InfoGetSpecialGems(),
        _ => [],
    };

    private static SceneObject? TemplateOf(AffinityFXTemplate[] templates, AffinityID affinity) => GetFXTemplate(templates, affinity).Live()?.Object;

    /// <summary>
    /// Upgrades the gem that has absorbed the match, if any, and updates the view of the board. A match that charges
    /// two heroes lands twice; the second call has no effect.
    /// </summary>
    private FXSpawned WhenLanded(IMatchInfo match, bool allowDowngrade)
    {
        var upgrade = match.MatchGroup is null ? null : match.InfoGetUpgradeGem();
        return _ =>
        {
            RenderBoard.KillVFXInMatch(match, "");
            if (upgrade is not null)
            {
                RenderBoard.DestroyVFX([upgrade]);
                MatchBoard.UpgradeSlurpGemsForMatches(new Dictionary<MatchGroup, BoardGem> { [match.MatchGroup!] = upgrade }, allowDowngrade);
            }
            RenderBoard.RefreshGemsInMatches([match], true);
            if (upgrade is null) return;
            CreateUpgradeFX([upgrade]);
            if (upgrade.IsPowerGem) Play(BoardSoundEffects.SpecialDropTile);
        };
    }

    private FXSpawned RaiseHealth()
    {
        var battle = Battle;
        var increase = Controller.Scoring.TurnHealing;
        var target = Math.Min(battle.CurrentTeamHealthPoints + increase, battle.MaxTeamHealthPoints);
        return _ => Controller.EnemyTurn.AnimateTeamHealthUpdate(target);
    }
}
