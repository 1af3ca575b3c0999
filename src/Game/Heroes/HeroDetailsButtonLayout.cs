namespace QV;

/// <summary>Which buttons the page of a hero has.</summary>
[Flags]
public enum HeroDetailsButtonLayout
{
    None = 0,
    Fusion = 1,
    Evolution = 2,
    Awaken = 4,
    SwapOutTeam = 8,
    UnequipHero = 16,
    Sell = 32,

    /// <summary>Puts the hero into the team, at <see cref="HeroDetailsSceneModel.TeamPosition"/>.</summary>
    SelectEquipHero = 64,

    /// <summary>Hands the hero to <see cref="HeroDetailsSceneModel.SelectCallback"/>.</summary>
    SelectHero = 128,

    RemoveHero = 0x10_0000,

    /// <summary>Hands the hero to <see cref="HeroDetailsSceneModel.SwapCallback"/>.</summary>
    SwapWithCallback = 0x20_0000,

    SelectDefenseHero = 0x40_0000,
    BuyBack = 0x80_0000,
    Skin = 0x100_0000,
    SelectFeaturedHero = 0x200_0000,
    ViewAllSkins = 0x400_0000,
}
