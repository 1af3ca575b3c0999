using System.Collections;
using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Selects a hero to show on the player's profile.</summary>
public sealed class FeaturedHeroSelection : HeroSelection, IStaticLocalizer
{
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_HERO = LocalizedString.Create("TEAM_ADD_HERO_SWAP_HERO", "SWAP HERO");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_HERO = LocalizedString.Create("TEAM_ADD_HERO_ADD_HERO", "ADD HERO");
    private static readonly LocalizedString HERO_SUBTITLE_SELECT = LocalizedString.Create("HERO_SUBTITLE_SELECT", "Tap any hero to select it");
    private static readonly LocalizedString HERO_SUBTITLE_SWAP = LocalizedString.Create("HERO_SUBTITLE_SWAP", "Tap any hero to swap it");

    private static List<string> Featured => Player.FeaturedHeroes ?? [];

    public override string? Occupant => Featured.ElementAtOrDefault(Position) is { } id && !Profile.Player.IsStringValueEmpty(id) ? id : null;
    public override string Title => $"{(Occupant is null ? TEAM_ADD_HERO_ADD_HERO : TEAM_ADD_HERO_SWAP_HERO)}";
    public override string Subtitle => $"{(Occupant is null ? HERO_SUBTITLE_SELECT : HERO_SUBTITLE_SWAP)}";
    protected override HeroDetailsButtonLayout Buttons => HeroDetailsButtonLayout.SelectFeaturedHero;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var id = OwnedItems.IdOf(item);
        return (Featured.Contains(id) ? InUse : null, id != Occupant);
    }

    public override IEnumerator Put(object item)
    {
        var featured = Featured.ToList();
        TeamUtil.PutInPlace(featured, Position, OwnedItems.IdOf(item));
        yield return ThriftServer.Instance.Send(new FeaturedHeroesEquipRequest(featured));
    }
}
