using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Selects a hero for a team.</summary>
public sealed class TeamHeroSelection : HeroSelection, IStaticLocalizer
{
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_CARD = LocalizedString.Create("TEAM_ADD_HERO_SWAP_CARD", "Swap Card");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_CARD = LocalizedString.Create("TEAM_ADD_HERO_ADD_CARD", "Add Card");

    private Profile.Team Team => TeamUtil.Instance.GetTeam(TeamGroupIndex, TeamIndex);

    public override string? Occupant => Team.GetHeroAt(Position, Player.Heroes ?? [])?.HeroId;
    public override string Title => $"{(Occupant is null ? TEAM_ADD_HERO_ADD_CARD : TEAM_ADD_HERO_SWAP_CARD)}";
    public override string Subtitle => $"{HERO_SUBTITLE}";
    public override string AnalyticsDetails => $"{TeamIndex}_{Position}";
    protected override HeroDetailsButtonLayout Buttons => HeroDetailsButtonLayout.SelectEquipHero;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var id = OwnedItems.IdOf(item);
        return (Team.HeroIds.Contains(id) ? InUse : null, id != Occupant);
    }

    public override IEnumerator Put(object item)
    {
        TeamUtil.Instance.PutHero(TeamGroupIndex, TeamIndex, Position, (Profile.Hero)item);
        yield return TeamUtil.Instance.SyncServerIfNeeded();
    }
}
