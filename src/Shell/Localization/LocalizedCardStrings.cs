using QV.Config;

namespace QV;

/// <summary>Texts on cards and above lists of cards.</summary>
public sealed class LocalizedCardStrings : IStaticLocalizer
{
    public static readonly LocalizedString RANK_FORMAT = LocalizedString.Create("RANK_FORMAT", "Rank {0:N0}");
    public static readonly LocalizedString POWER_FORMAT = LocalizedString.Create("POWER_FORMAT", "PWR {0:N0}");
    public static readonly LocalizedString POWER_FORMAT_NOPRECISION_METRIC = LocalizedString.Create("POWER_FORMAT_NOPRECISION_METRIC", "PWR {0:+}");
    public static readonly LocalizedString GEAR = LocalizedString.Create("GEAR", "Gear");
    public static readonly LocalizedString HEROES = LocalizedString.Create("HEROES", "Heroes");
    public static readonly LocalizedString RELIC = LocalizedString.Create("RELIC", "Relic");
    public static readonly LocalizedString RELICS = LocalizedString.Create("RELICS", "Relics");
    public static readonly LocalizedString GAMBIT = LocalizedString.Create("GAMBIT", "Gambit");
    public static readonly LocalizedString GAMBITS = LocalizedString.Create("GAMBITS", "Gambits");
    public static readonly LocalizedString SCROLL = LocalizedString.Create("SCROLL", "Scroll");
    public static readonly LocalizedString SCROLLS = LocalizedString.Create("SCROLLS", "Scrolls");
    public static readonly LocalizedString SKIN = LocalizedString.Create("SKIN", "Skin");
    public static readonly LocalizedString SKINS = LocalizedString.Create("SKINS", "Skins");
    public static readonly LocalizedString EDIT_TEAM = LocalizedString.Create("EDIT_TEAM", "Edit Team");
    public static readonly LocalizedString TEAM_RENAME_HEADER = LocalizedString.Create("TEAM_RENAME_HEADER", "Rename Team");
    public static readonly LocalizedString TEAM_RENAME_PLACEHOLDER = LocalizedString.Create("TEAM_RENAME_PLACEHOLDER", "Team Name...");
    public static readonly LocalizedString TEAM_DISPLAY_FORMAT = LocalizedString.Create("TEAM_DISPLAY_FORMAT", "Team {0}");
    public static readonly LocalizedString TEAM_INTEL = LocalizedString.Create("TEAM_INTEL", "Team Intel");
    public static readonly LocalizedString TEAM_STATS = LocalizedString.Create("TEAM_STATS", "Team Stats");
    public static readonly LocalizedString LEADER_SKILLS = LocalizedString.Create("LEADER_SKILLS", "Leader Skills");
    public static readonly LocalizedString ENEMY_SKILLS = LocalizedString.Create("ENEMY_SKILLS", "Enemy Skills");
    public static readonly LocalizedString HERO_SECTION_HEADER_TITLE_FORMAT = LocalizedString.Create("HERO_SECTION_HEADER_TITLE_FORMAT",
        "YOUR HEROES ({0}/{1})");
    public static readonly LocalizedString RELIC_SECTION_HEADER_TITLE = LocalizedString.CreateString("Your Relics");
    public static readonly LocalizedString GAMBIT_SECTION_HEADER_TITLE = LocalizedString.CreateString("Your Gambits");
    public static readonly LocalizedString GEAR_SECTION_HEADER_TITLE = LocalizedString.CreateString("Total Relics & Gambits: {0}/{1}");
    public static readonly LocalizedString GEAR_SECTION_HEADER_TITLE_NO_GAMBITS = LocalizedString.CreateString("Total Relics: {0}/{1}");
    public static readonly LocalizedString SKIN_SECTION_HEADER_TITLE_FORMAT = LocalizedString.Create("SKIN_SECTION_HEADER_TITLE_FORMAT", "Skins");
    public static readonly LocalizedString TEAM_ADD_HERO_IN_USE = LocalizedString.Create("TEAM_ADD_HERO_IN_USE", "In Use");
    public static readonly LocalizedString TEAM_ADD_HERO_EXHAUSTED = LocalizedString.Create("TEAM_ADD_HERO_EXHAUSTED", "Already Used");
    public static readonly LocalizedString ATTACKERS_ONLY = LocalizedString.Create("ATTACKERS_ONLY", "Attackers Only");
    public static readonly LocalizedString DEFENDERS_ONLY = LocalizedString.Create("DEFENDERS_ONLY", "Defenders Only");
    public static readonly LocalizedString RELIC_ADD_WRONG_SITUATION = LocalizedString.Create("RELIC_ADD_WRONG_SITUATION", "No Effect\nSituation Mismatch");
    public static readonly LocalizedString SCROLL_ADD_WRONG_SITUATION = LocalizedString.Create("SCROLL_ADD_WRONG_SITUATION", "No Effect\nSituation Mismatch");
    public static readonly LocalizedString GAMBIT_ADD_WRONG_SITUATION = LocalizedString.CreateString("No Effect\nSituation Mismatch");
    public static readonly LocalizedString HERO_DETAILS_NAV = LocalizedString.Create("HERO_DETAILS_NAV", "HERO DETAILS");
    public static readonly LocalizedString ENEMY_NAME_LEVEL_LABEL = LocalizedString.CreateString("Lv {level} {display}");
    public static readonly LocalizedString ENEMY_NAME_LABEL = LocalizedString.CreateString("{display}");
}
