using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Selects a hero for the defenders in guild wars.</summary>
public sealed class DefenderSelection : HeroSelection, IStaticLocalizer
{
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_SWAP_GUARDIAN", "SWAP DEFENDER");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_ADD_GUARDIAN", "ADD DEFENDER");

    private Profile.Hero? Hero => Player.GuildWarDefenderTeamInfo?.AsProfileHeroList.ElementAtOrDefault(Position);

    public override string? Occupant => Hero?.HeroId;
    public override string Title => $"{(Hero is null ? TEAM_ADD_HERO_ADD_GUARDIAN : TEAM_ADD_HERO_SWAP_GUARDIAN)}";
    public override string Subtitle => Hero is { } hero ? LocalizedCardStrings.POWER_FORMAT.Format(hero.Power) : $"{HERO_SUBTITLE}";
    public override string AnalyticsDetails => $"GuildWarDefense:{Hero?.ConfigHeroId}";
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_DEFENDERS;
    protected override HeroDetailsButtonLayout Buttons => HeroDetailsButtonLayout.SelectDefenseHero;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var hero = (Profile.Hero)item;
        return (Player.GuildWarDefenderTeamInfo?.IsHeroEquipped(hero) == true ? InUse : null, hero.HeroId != Occupant);
    }

    public override IEnumerator Put(object item)
    {
        var defenders = DefenderLists.OfPlayer();
        TeamUtil.PutInPlace(defenders.Heroes, Position, OwnedItems.IdOf(item));
        return defenders.Save();
    }
}
