using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The order and the filters of all lists of raid bosses, which the device stores.</summary>
public sealed class BossFilterHelper : IStaticLocalizer
{
    public enum SortType { Default, MaxHealth, Participation, TimeRemaining, SpawnTime }

    /// <summary>The kinds of treasure chests that bosses leave.</summary>
    public enum RewardFilterType
    {
        None, Bronze, Silver, Gold, Platinum, Ruby, Diamond, Cobalt, Radiant, Umbral, Prismatic, Celestial, Hyperion, Tentpole,
        Ascendant
    }

    private const string BossFilterSortKey = "BossFilterSort", BossFilterDescKey = "BossFilterDesc", BossFilterEscapeKey = "BossFilter_Escape",
        BossFilterFrenzyKey = "BossFilterFrenzy", BossFilterKeyPrefix = "BossFilter_", ChestPrefix = "rb-reward-";

    private static readonly LocalizedString
        TIME_REMAINING = LocalizedString.Create("TIME_REMAINING", "Time Remaining"),
        MAX_HEALTH = LocalizedString.Create("MAX_HEALTH", "Max Health"),
        PARTICIPATION = LocalizedString.Create("PARTICIPATION", "Participation"),
        SPAWN_TIME = LocalizedString.Create("SPAWN_TIME", "Spawn Time");

    /// <summary>Whether any boss may be hidden, or the order isn't the usual one.</summary>
    public static bool HasSetFilters =>
        GetSortType() is not (SortType.Default or SortType.SpawnTime) || IsSortDescending() || IsEscapeFilterOn() || IsFrenziedFilterOn()
            || Enum.GetValues<RewardFilterType>().Any(IsRewardFilterOn);

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    public static SortType GetSortType() => (SortType)Settings.GetInt(BossFilterSortKey);
    public static void SetSortType(SortType sortType) => Settings.Set(BossFilterSortKey, (int)sortType);
    public static bool IsSortDescending() => IsOn(BossFilterDescKey);
    public static void SetSortDescending(bool isDescending) => Store(BossFilterDescKey, isDescending);

    /// <summary>Whether escaped bosses are hidden.</summary>
    public static bool IsEscapeFilterOn() => IsOn(BossFilterEscapeKey);
    public static void SetEscapeFilter(bool isActive) => Store(BossFilterEscapeKey, isActive);

    /// <summary>Whether only frenzied bosses are shown.</summary>
    public static bool IsFrenziedFilterOn() => IsOn(BossFilterFrenzyKey);
    public static void SetFrenzyFilter(bool filterFrenzied) => Store(BossFilterFrenzyKey, filterFrenzied);

    /// <summary>Whether bosses with this chest are hidden.</summary>
    public static bool IsRewardFilterOn(RewardFilterType type) => IsOn(GetBossFilterKey(type));
    public static void SetRewardFilter(RewardFilterType type, bool isActive) => Store(GetBossFilterKey(type), isActive);

    /// <summary>Returns the id of the chest's picture, which rarities name too.</summary>
    public static string GetChestIDFromRewardType(RewardFilterType type) => ChestPrefix + $"{type}".ToLowerInvariant();

    public static RewardFilterType GetRewardTypeFromChestID(string? chestID) =>
        Array.Find(Enum.GetValues<RewardFilterType>(), type => GetChestIDFromRewardType(type) == chestID);

    public static string GetSortTypeString(SortType type)
    {
        var text = type switch
        {
            SortType.MaxHealth => MAX_HEALTH,
            SortType.Participation => PARTICIPATION,
            SortType.TimeRemaining => TIME_REMAINING,
            _ => SPAWN_TIME,
        };
        return $"{text}";
    }

    public static void ResetAllFiltersToDefault()
    {
        SetEscapeFilter(false);
        SetSortType(SortType.Default);
        SetSortDescending(false);
        SetFrenzyFilter(false);
        foreach (var type in Enum.GetValues<RewardFilterType>()) SetRewardFilter(type, false);
    }

    /// <summary>Whether the filters exclude the boss.</summary>
    public static bool IsHidden(RaidBoss boss)
    {
        if (IsEscapeFilterOn() && boss.GetState() == RaidBoss.State.Escaped || IsFrenziedFilterOn() && !boss.IsFrenzied) return true;
        var chest = GetRewardTypeFromChestID(ConfigManager.Data.RaidBossRarities.GetValueOrDefault(boss.ConfigRaidBoss!.RaidBossRarityId)?.ChestId);
        return chest != RewardFilterType.None && IsRewardFilterOn(chest);
    }

    /// <summary>Returns the rows in the selected order. Bosses that are equal stay in the order of their appearance.</summary>
    public static List<RaidBossListRow> SortRaidBossList(IEnumerable<RaidBossListRow> rows)
    {
        Func<RaidBossListRow, double> key = GetSortType() switch
        {
            SortType.MaxHealth => static row => row.Boss.MaxHealth,
            SortType.Participation => static row => row.Boss.Participants,
            SortType.TimeRemaining => static row => row.Boss.EscapeTime.Unix,
            _ => SpawnTimeOf,
        };
        return [.. (IsSortDescending() ? rows.OrderByDescending(key) : rows.OrderBy(key)).ThenBy(SpawnTimeOf)];
    }

    public static string GetBossFilterKey(RewardFilterType type) => BossFilterKeyPrefix + type;

    private static double SpawnTimeOf(RaidBossListRow row) => row.Boss.SpawnTime.Unix;

    private static bool IsOn(string key) => Settings.GetInt(key) == 1;

    private static void Store(string key, bool isOn) => Settings.Set(key, isOn ? 1 : 0);
}
