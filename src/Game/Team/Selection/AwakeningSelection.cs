using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Selects the hero that an awakening uses up.</summary>
/// <param name="awakened">The hero that awakens.</param>
/// <param name="candidates">The ids of the heroes that it can use up.</param>
public sealed class AwakeningSelection(Profile.Hero awakened, IEnumerable<string> candidates) : HeroSelection, IStaticLocalizer
{
    private static readonly LocalizedString SELECT_A_CARD_TO_SACRIFICE = LocalizedString.Create("SELECT_A_CARD_TO_SACRIFICE", "SELECT A CARD TO SACRIFICE");
    private static readonly LocalizedString TEAM_ADD_NO_DUPLICATES = LocalizedString.Create("TEAM_ADD_NO_DUPLICATES", "You have no other copy of this hero.");

    private readonly List<Profile.Hero> _candidates = [.. candidates.Select(static id => Player.Heroes!.GetValueOrDefault(id)).OfType<Profile.Hero>()];

    /// <summary>The members of all teams.</summary>
    private HashSet<string> HeroIdsInUse => field ??= TeamUtil.Instance.GetHeroIdsInUse();

    public override string? Occupant => null;
    public override string Title => $"{SELECT_A_CARD_TO_SACRIFICE}";
    public override string Subtitle => "";
    public override string AnalyticsDetails => $"Awakening:{awakened.ConfigHeroId}";
    public override LocalizedString? NothingOwned => TEAM_ADD_NO_DUPLICATES;
    public override IReadOnlyList<object> Cards => _candidates;
    public override CardFilterSpec? Filter => null;
    protected override HeroDetailsButtonLayout Buttons => HeroDetailsButtonLayout.SelectHero;

    public override (string? Note, bool CanChoose) StateOf(object item) => (HeroIdsInUse.Contains(OwnedItems.IdOf(item)) ? InUse : null, true);

    /// <summary>Does nothing, since the awakening itself uses up the hero.</summary>
    public override IEnumerator Put(object item) => RoutineUtil.Nothing();
}
