using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Selects a hero for the defenders in guild wars.</summary>
public sealed class DefenderSelection(DefenderLists defenders) : HeroSelection, IStaticLocalizer
{
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_SWAP_GUARDIAN", "SWAP DEFENDER");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_ADD_GUARDIAN", "ADD DEFENDER");

    private Profile.Hero? Hero => Player.Heroes!.GetValueOrDefault(Occupant ?? "");

    public override string? Occupant => IdAt(defenders.Heroes, Position);
    public override string Title => $"{(Hero is null ? TEAM_ADD_HERO_ADD_GUARDIAN : TEAM_ADD_HERO_SWAP_GUARDIAN)}";
    public override string Subtitle => Hero is { } hero ? LocalizedCardStrings.POWER_FORMAT.Format(hero.Power) : $"{HERO_SUBTITLE}";
    public override string AnalyticsDetails => $"GuildWarDefense:{Hero?.ConfigHeroId}";
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_DEFENDERS;
    protected override HeroDetailsButtonLayout Buttons => HeroDetailsButtonLayout.SelectDefenseHero;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var id = OwnedItems.IdOf(item);
        return (defenders.Heroes.Contains(id) ? InUse : null, id != Occupant);
    }

    public override IEnumerator Put(object item)
    {
        TeamUtil.PutInPlace(defenders.Heroes, Position, OwnedItems.IdOf(item));
        return defenders.Save();
    }
}
