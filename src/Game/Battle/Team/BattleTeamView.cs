using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The player's side of a battle, below the stage: a card for each hero, for the helper and for each gambit, and the team's
/// health. It forwards events to the affected cards.
/// </summary>
public sealed partial class BattleTeamView : Component, IBattleControllerObserver, IBattleTeamView
{
    private readonly OrderedMap<BattleTeamHero, BattleTeamHeroView> _heroViews = [];
    private readonly List<BattleTeamHeroView> _proxyHeroViews = [];
    private Battle? _battle;
    private long _healthChangeOrder;
    private double _health;

    [Set] public required ObjectTemplate HeroTemplate { get; init; }
    [Set] public required ObjectTemplate GambitTemplate { get; init; }

    /// <summary>The decoration at both ends of a short row.</summary>
    [Set] public required ObjectTemplate SpacerTemplate { get; init; }

    /// <summary>The separator between heroes and gambits.</summary>
    [Set] public required ObjectTemplate SmallSpacerTemplate { get; init; }

    /// <summary>Lays the cards out in the order of its children.</summary>
    [Set] public required LineGroup Container { get; init; }

    /// <summary>The maximum width of the row. Longer rows are scaled down.</summary>
    [Set] public float MostWidth { get; init; } = 305;

    /// <summary>The name below the card of another player who attacks the same raid boss.</summary>
    [Set] public Label? ProxyHeroName { get; init; }

    /// <summary>The shots of other players. The first is for the named player, the others are selected at random.</summary>
    [Set] public SceneObject[] ProxyHeroContainers { get; init; } = [];

    /// <summary>Shows damage that the shield has absorbed, in its label.</summary>
    [Set] public ObjectTemplate? BlockTemplate { get; init; }

    /// <summary>The camera that renders the cards.</summary>
    [Set] public required Camera TeamCamera { get; init; }

    [Set] public required TeamHealthBar HealthBar { get; init; }

    private static BattleController? Controller => BattleController.Instance.Live();
    private static BattleView? Stage => Controller.Live()?.BattleView.Live();

    /// <summary>Null for a hero without a card.</summary>
    public BattleTeamHeroView? GetTeamHeroView(BattleTeamHero? hero) => hero is not null && _heroViews.TryGetValue(hero, out var view) ? view.Live() : null;

    IBattleTeamHeroView? IBattleTeamView.GetTeamHeroView(BattleTeamHero hero) => GetTeamHeroView(hero);

    public IEnumerable<BattleTeamHero> GetTeamHeroKeys() => _heroViews.Keys.Where(static hero => !hero.IsProxy);

    /// <summary>The card of the leader, or null.</summary>
    public BattleTeamHeroView? GetLeaderView(bool fallbackToAny = false) =>
        _heroViews.FirstOrDefault(static entry => entry.Key.IsLeader).Value.Live() ?? (fallbackToAny ? _heroViews.Values.FirstOrDefault() : null);

    // --- Building the row

    public IEnumerator Setup(Battle newBattle)
    {
        _battle = newBattle;
        _skillInfoBoxIn = SkillInfoBox.Object.Rect.Pivot;
        SetTeamHealth(newBattle.CurrentTeamHealthPoints);

        var (row, helpers) = (new List<SceneObject>(), new List<SceneObject>());
        foreach (var (i, hero) in newBattle.TeamHeroes.Index())
        {
            var card = MakeCard(HeroTemplate, hero, $"BattleTeamHeroView {i} ({hero.ProfileHero?.HeroId}/{hero.ConfigHero?.HeroId})");
            (hero.IsHelper ? helpers : row).Add(card.Object);
        }
        Arrange(row);
        row.AddRange(helpers);
        if (newBattle.TeamGambits.Count > 0) row.Add(SmallSpacerTemplate.Make(Container.Object));
        foreach (var gambit in newBattle.TeamGambits)
            row.Add(MakeCard(GambitTemplate, gambit, $"BattleTeamGambitView {gambit.ProfileRelic?.RelicId}/{gambit.ConfigRelic?.RelicId}").Object);
        for (var i = 0; i < row.Count; i++) row[i].SiblingIndex = i;

        var missionProxy = new SceneObject("BattleTeamHeroView missionProxyHero", Object, layout: true).Add<BattleProxyHeroView>();
        Construct(missionProxy, newBattle.MissionProxyHero);
        if (row.Count <= 2)
        {
            SpacerTemplate.Make(Container.Object).SiblingIndex = 0;
            SpacerTemplate.Make(Container.Object);
        }
        Fit();
        if (Controller.Live()?.GameMode == MissionParentType.RaidBoss && newBattle.TeamHeroes is [var first, ..]) MakeProxyHeroes(first);
        yield break;
    }

    private void Fit()
    {
        var cards = Container.Object.Children;
        var width = cards.Sum(static card => card.Rect.Width) + Container.Spacing * (cards.Count - 1);
        if (width <= MostWidth) return;
        Container.Object.Rect.SetSize(Axis.Horizontal, width);
        Container.Transform.LocalScale = new(MostWidth / width);
    }

    /// <summary>The leader is in the middle.</summary>
    private static void Arrange(List<SceneObject> row)
    {
        if (row.Count >= 2) (row[0], row[1]) = (row[1], row[0]);
        if (row.Count < 5) return;
        var fifth = row[4];
        row.RemoveAt(4);
        row.Insert(0, fifth);
    }

    private BattleTeamHeroView MakeCard(ObjectTemplate template, BattleTeamHero hero, string name)
    {
        var card = template.Make(Container.Object).Need<BattleTeamHeroView>();
        card.Object.Name = name;
        Construct(card, hero);
        return card;
    }

    private void Construct(BattleTeamHeroView view, BattleTeamHero hero)
    {
        _heroViews[hero] = view;
        view.Hero = hero;
        view.ConstructView(Stage);
        foreach (var button in view.Object.GetAllBelow<DarkenButton>(inactiveToo: true)) button.PreventDoubleClick = false;
    }

    private void MakeProxyHeroes(BattleTeamHero hero)
    {
        foreach (var container in ProxyHeroContainers)
        {
            var card = HeroTemplate.Make(container).Need<BattleTeamHeroView>();
            card.Object.Name = "BattleTeamHeroView Proxy Hero";
            card.Hero = hero;
            card.ConstructView(Stage);
            _proxyHeroViews.Add(card);
        }
    }

    // --- Effects of skills

    /// <summary>Creates the skill's effects on the card of its target, or else on that of its owner, or on the first one.</summary>
    public void CreateSkillFX(BattleHeroSkill skill) => CardFor(skill, skill.HasHeroTarget ? skill.HeroTarget : null)?.CreateSkillFX(skill);

    public void RetireSkillFX(BattleHeroSkill skill) => CardFor(skill, skill.HeroTarget)?.RetireSkillFX(skill);

    private BattleTeamHeroView? CardFor(BattleHeroSkill skill, BattleTeamHero? target) =>
        GetTeamHeroView(target) ?? GetTeamHeroView(skill.Owner) ?? GetTeamHeroView(_battle?.TeamHeroes.FirstOrDefault());
}
