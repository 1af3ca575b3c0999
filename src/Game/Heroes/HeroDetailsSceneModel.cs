using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The pages of one or more heroes, with buttons for what the player can do with them.</summary>
public sealed class HeroDetailsSceneModel : SceneModel
{
    /// <summary>For the player's own heroes, and in addition for those of a team.</summary>
    public const HeroDetailsButtonLayout
        DefaultButtonLayout =
            HeroDetailsButtonLayout.Fusion | HeroDetailsButtonLayout.Evolution | HeroDetailsButtonLayout.Awaken | HeroDetailsButtonLayout.Skin,
        TeamButtonLayout =
            HeroDetailsButtonLayout.SwapOutTeam | HeroDetailsButtonLayout.UnequipHero | HeroDetailsButtonLayout.Sell | HeroDetailsButtonLayout.Skin;

    private static Player Player => ProfileManager.Player;

    /// <summary>In the order of the pages.</summary>
    public required Profile.Hero[] Heroes { get; set; }

    /// <summary>The page that is open.</summary>
    public int HeroIndex { get; set; }

    public HeroDetailsButtonLayout ButtonLayout { get; init; }

    /// <summary>Whether the heroes belong to the player. They are updated whenever the screen is shown.</summary>
    public bool OwnedHeroes { get; init; } = true;

    /// <summary>Whether to show heroes that the player has never met like all others.</summary>
    public bool ShowFullDetails { get; init; }

    public bool DisablePagingIndicator { get; init; } = true;

    /// <summary>Whether heroes of a team can't be sold from here.</summary>
    public bool DisallowEquippedSell { get; init; }

    /// <summary>Whether viewing a hero removes its new mark.</summary>
    public bool ClearNewHeroes { get; init; }

    /// <summary>Whether the heroes are the player's defenders in guild wars.</summary>
    public bool IsDefenseTeam { get; init; }

    // --- Slots of the heroes

    public int TeamGroupIndex { get; init; }
    public int TeamIndex { get; init; }

    /// <summary>The slot for the selected hero: in the team, among the defenders, or among the featured heroes.</summary>
    public int TeamPosition { get; init; } = -1;

    public Action<Profile.Hero>? SwapCallback { get; init; }
    public Action<Profile.Hero>? SelectCallback { get; init; }
    public Action<Profile.Hero>? RemoveCallback { get; init; }

    // --- For the screen that changes the team

    /// <summary>The borrowed hero of an ally.</summary>
    public Profile.Hero? Helper { get; init; }

    public ISituationProvider? SituationProvider { get; init; }
    public List<Scroll> Scrolls { get; init; } = [];
    public IPvpActivity? PvpActivity { get; init; }

    // --- State that is kept while other screens are open

    /// <summary>The number of times that the screen was shown for this model.</summary>
    public int SetupCount { get; set; }

    /// <summary>A copy of the hero from before the player opened a screen that can change it.</summary>
    public Profile.Hero? OriginalHero { get; set; }

    /// <summary>The ids of heroes whose card shows its back.</summary>
    public HashSet<string> HeroFlipped { get; } = [];

    /// <summary>Tutorial states that were active while the screen was shown.</summary>
    public HashSet<string> EncounteredTutorialStateIds { get; } = [];

    public Profile.Hero? CurrentHero => Heroes.ElementAtOrDefault(HeroIndex);

    public override Scene Scene => Scene.HeroDetails;
    public override string Title => IsDefenseTeam ? $"{HeroDetailsController.GUARDIAN_DETAILS_TITLE}" : $"{LocalizedCardStrings.HERO_DETAILS_NAV}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => IsDefenseTeam ? "DEFENSE_HERO_DETAILS" : "HERO_DETAILS";
    public override string AnalyticsDetails => CurrentHero?.ConfigHeroId ?? "";
    public override string NavigationId =>
        CurrentHero is { } hero ? $"{hero.ConfigHeroId}/{hero.Level}:{hero.AwakeningLevel}/{(OwnedHeroes ? hero.HeroId : "")}" : "";
    public override bool CanNavigateTo() => !Array.Exists(Heroes, static hero => hero.ConfigHero.HideInUi);

    /// <param name="argument">"hero/level" or "hero/level:awakening", with levels from 1.</param>
    [Place("HeroDetails"), Place("AnimatedHeroDetails")]
    public static SceneModel? ForKind(string argument) => Preview(HeroOf(argument), HeroDetailsButtonLayout.None);

    /// <summary>The hero of a card. This page also leads to the hero's skins.</summary>
    /// <inheritdoc cref="ForKind"/>
    [Place("HeroCardDetails")]
    public static SceneModel? ForCard(string argument) => Preview(HeroOf(argument), HeroDetailsButtonLayout.ViewAllSkins);

    /// <summary>One of the player's heroes, as an ingredient or a reward shows it.</summary>
    [Place("OwnHeroDetails")]
    public static SceneModel? ForOwnHero(string heroId) => Preview(Player.Heroes?.GetValueOrDefault(heroId), HeroDetailsButtonLayout.ViewAllSkins);

    /// <summary>Creates a page for each hero of a team, and opens that of one of them.</summary>
    public static HeroDetailsSceneModel ForTeam(
        int groupIndex, int teamIndex, string heroId, Profile.Hero? helper = null, ISituationProvider? situation = null, List<Scroll>? scrolls = null,
        IPvpActivity? pvpActivity = null)
    {
        var team = TeamUtil.Instance.GetTeam(groupIndex, teamIndex);
        var heroes = TeamHeroCardView.InOrder(team, Player.Heroes).ToArray();
        return new()
        {
            Heroes = heroes, HeroIndex = Math.Max(0, Array.FindIndex(heroes, hero => hero.HeroId == heroId)),
            ButtonLayout = DefaultButtonLayout | TeamButtonLayout,
            TeamGroupIndex = groupIndex, TeamIndex = teamIndex, DisablePagingIndicator = false, Helper = helper, SituationProvider = situation,
            Scrolls = scrolls ?? [], PvpActivity = pvpActivity,
            // Before a battle, the marks stay for a later visit to the Team tab.
            ClearNewHeroes = situation is null && pvpActivity is null,
        };
    }

    private static HeroDetailsSceneModel? Preview(Profile.Hero? hero, HeroDetailsButtonLayout buttons) =>
        hero is null ? null : new() { Heroes = [hero], OwnedHeroes = false, ShowFullDetails = true, ButtonLayout = buttons };

    public bool IsButtonLayoutSet(HeroDetailsButtonLayout layout) => (ButtonLayout & layout) != 0;

    private static Profile.Hero? HeroOf(string argument) =>
        argument.Split('/', ':') is { Length: 2 or 3 } parts && ConfigManager.Data.Heroes.ContainsKey(parts[0]) && int.TryParse(parts[1], out var level)
            && (parts.Length == 2 ? "0" : parts[2]) is var text && int.TryParse(text, out var awakening)
            ? Profile.Hero.TempHero(ConfigManager.Data, parts[0], 0, Math.Max(0, level - 1), awakening, null)
            : null;
}
