using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Stores the price of a mission while its battle runs. If the game closes before the end, the player reads at the next
/// start that the price is lost. Other players on the device don't read it.
/// </summary>
public sealed class InterruptedBattle : IStaticLocalizer
{
    private static readonly LocalizedString GUILD_WAR_ONE_ATTACK = LocalizedString.Create("GUILD_WAR_ONE_ATTACK", "1 attack");

    private static string Setting => $"openBattlePrice_{ProfileManager.Player?.BasicInfo?.GamerId}";
    private static StoredSettings Settings => ServerAddress.Current.Settings;

    /// <summary>The price of a battle that didn't end, such as "4 Stamina". Empty if there is none.</summary>
    public static string LostPrice => Settings.GetText(Setting);

    /// <summary>Returns what the player has paid for a battle. Empty if it was free.</summary>
    public static string PriceOf(BattleSceneModel battle) =>
        battle is { GameMode: MissionParentType.GuildWar, StartResponse: not null } ? $"{GUILD_WAR_ONE_ATTACK}"
        : battle is { GameMode: MissionParentType.Region or MissionParentType.DungeonQuest, Mission: { CurrencyCost: > 0 } mission, StartResponse: not null }
        && !TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.main_1_battle1)
            ? Util.Format("{0:N0} {1}", mission.CurrencyCost, ConfigManager.Data.Currencies[mission.CurrencyId].NameOf(mission.CurrencyCost))
            : "";

    public static void Begin(BattleSceneModel battle) => Settings.Set(Setting, PriceOf(battle));

    public static void End() => Settings.Delete(Setting);
}
