using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A leader's skill, a relic or a scroll, with the heroes of a team that it affects.</summary>
public sealed class TeamBuffedView : PoolableObject
{
    private readonly List<ItemCard> _cards = [];

    [Set] public required SceneObject CardRoot { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Description { get; init; }

    /// <summary>The parent of the small cards of affected heroes.</summary>
    [Set] public required SceneObject Buff { get; init; }

    /// <summary>Visible if no hero is affected.</summary>
    [Set] public required SceneObject NoBuff { get; init; }


    public void Setup(Profile.Hero leader, List<Profile.Hero> heroes)
    {
        var skill = leader.ConfigHero.LeaderSkill;
        Show(ChromeManager.Instance.Cards.MediumCardForHero(leader), leader.Describe(skill), skill.GetFormattedDisplay(SkillTexts.OwnPower),
            heroes.Distinct().Where(hero => skill.CanApplyToHero(hero.ConfigHero, targetSelf: true, gearTarget: null)));
    }

    public void Setup(Profile.Relic relic, List<Profile.Hero> heroes)
    {
        var kind = relic.ConfigRelic;
        Show(ChromeManager.Instance.Cards.CardForRelic(relic), Describe([.. kind.Skills, .. kind.DefenderSkills], relic.SkillPower), $"{kind.Display}",
            heroes.Where(hero => relic.CanApplyToDefenderConfigHero(hero.ConfigHero, hideInUi: true) || relic.CanApplyToHero(hero, hideInUi: true)));
    }

    public void Setup(Scroll scroll, List<Profile.Hero> heroes) =>
        Show(ChromeManager.Instance.Cards.CardForScroll(scroll, amount: 1), Describe(scroll.Skills, scroll.SkillPower), $"{scroll.Display}",
            heroes.Where(hero =>
                Array.Exists(scroll.Skills, skill => !skill.HideInUi && skill.CanApplyToHero(hero.ConfigHero, targetSelf: true, scroll.GearTarget))));

    public override void ResetForPool() => ReleaseCards();

    protected override void OnDestroyed() => ReleaseCards();

    private static string Describe(ISkillDescriptor[] skills, double power) =>
        string.Join(' ', skills.Where(static skill => !skill.HideInUi).Select(skill => skill.GetFormattedDescription(power)));

    private void Show(ItemCard source, string description, string title, IEnumerable<Profile.Hero> helped)
    {
        ReleaseCards();
        Add(source, CardRoot, source switch
        {
            RelicCard { LastConfiguredRelic: { } relic } => RelicDetailsSceneModel.Preview(relic.ConfigRelicId, relic.Level),
            ScrollCard { LastConfiguredScroll: { } scroll } => new ScrollDetailsSceneModel { Scrolls = [scroll] },
            _ => null,
        });
        (Title.Text, Description.Text) = (title, description);
        var places = Buff.Children;
        var shown = helped.Take(places.Count).ToList();
        for (var i = 0; i < shown.Count; i++) Add(ChromeManager.Instance.Cards.MediumCardForHero(shown[i]), places[i]);
        (Buff.Active, NoBuff.Active) = (shown.Count > 0, shown.Count == 0);
    }

    private void Add(ItemCard card, SceneObject place, SceneModel? details = null)
    {
        card.Button.Enabled = details is not null;
        if (details is not null) card.Button.Setup(_ => SceneManager.Instance.PushScene(details));
        card.Rect.SetParentAndFill(place);
        _cards.Add(card);
    }

    private void ReleaseCards()
    {
        foreach (var card in _cards)
            if (card.IsAlive()) card.Destroy();
        _cards.Clear();
    }
}
