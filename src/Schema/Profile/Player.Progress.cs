using System.Globalization;
using QV.Config;

namespace QV.Profile;

/// <summary>
/// Ranks, experience, subscription, balances and limits. Ranks count from 0 internally; the displayed ones come from
/// the configuration.
/// </summary>
public partial class Player
{
    private const int NotTaken = -1;

    private int _lastToastedXp = NotTaken;

    public int MaxLevel => GetMaxPlayerRank();
    public string RankDisplay => GetRankDisplay(Level);
    public long MaxStamina => Currencies?.GetValueOrDefault(Data.Settings.StaminaCurrencyId)?.Max ?? 0;
    public int MaxFriends => Stats?.MaxFriends ?? 0;
    public int MaxRelicsPerTeam => Stats?.MaxRelicsPerTeam ?? 0;
    public int MaxScrollsPerTeam => Stats?.MaxScrollsPerTeam ?? 0;

    /// <summary>Whether the player has no experience yet.</summary>
    public bool IsNewUser => Level == 0 && (Currencies?.GetValueOrDefault(Data.Settings.XpCurrencyId)?.Amount ?? 0) == 0;

    public bool HasPendingVipLevelUp => GetVipXp() >= GetVipXpToNextVipLevel();

    private int Level => Stats?.Level ?? 0;
    private int VipLevel => Stats?.VipLevel ?? 0;

    public int GetXp()
    {
        if (Currencies?.GetValueOrDefault(Data.Settings.XpCurrencyId) is { } xp) return (int)xp.Amount;
        Context.Warn("XP not found in player currencies");
        return 0;
    }

    public int GetXpToNextPlayerRank() => GetXpToRank(Level + 1);

    public bool HasPendingRankUp() => GetXp() >= GetXpToNextPlayerRank();

    public int GetXpToRank(int rank) => Data.PlayerLevelCurveAt(rank).Xp;

    public int GetMaxPlayerRank() => Data.PlayerLevelCurve.Count - 1;

    public bool IsAtMaxPlayerRank() => Live.Level >= GetMaxPlayerRank();

    public string GetRankDisplay(int rank) => Data.PlayerLevelCurveAt(rank).Display;

    /// <summary>Returns the next rank that allows more teams than the current one.</summary>
    public PlayerLevelCurve? NextRankForMaxTeamIncrease()
    {
        var teams = Data.PlayerLevelCurveAt(Live.Level).MaxTeams;
        return Data.PlayerLevelCurve.Find(rank => rank.MaxTeams > teams);
    }

    // --- Toasts about gained experience. There is none for a new rank, which has its own screen.

    public int GetLastToastedXp()
    {
        if (_lastToastedXp == NotTaken) SetLastToastedXp();
        return _lastToastedXp;
    }

    public void SetLastToastedXp() => _lastToastedXp = GetXp();

    public int GetToastableXp() => GetXp() - GetLastToastedXp();

    public bool HasPendingXpToast() => !HasPendingRankUp() && GetLastToastedXp() < GetXp();

    // --- Subscription

    public int GetVipXp() => (int)(Live.Currencies?.GetValueOrDefault(Data.VipSettings.VipXpCurrencyId)?.Amount ?? 0);

    public int GetVipXpToNextVipLevel() => VipLevelAt(VipLevel + 1)?.Xp ?? int.MaxValue;

    public int GetMaxVipLevel() => Data.VipLevelCurve.Count - 1;

    public bool IsAtMaxVipLevel() => Live.VipLevel >= GetMaxVipLevel();

    public string GetVipLevelDisplay() => GetLevelForDisplay(VipLevel).ToString("N0", CultureInfo.CurrentCulture);

    /// <summary>Returns the shown number of a level, whose index counts from 0. Without configured levels, it counts from 1.</summary>
    public int GetLevelForDisplay(int level) => VipLevelAt(level)?.Level ?? level + 1;

    /// <summary>Returns the shown number of a level as conditions of the configuration count it, from 1.</summary>
    public int GetDisplayLevelForConfigLevel(int configLevel) => GetLevelForDisplay(Math.Max(configLevel - 1, 0));

    public int GetVipAdditionalTeams(int levelIndex) => SumOfVipLevels(levelIndex, level => level.AdditionalTeams);

    public int GetVipAdditionalGroups(int levelIndex) => SumOfVipLevels(levelIndex, level => level.AdditionalGroups);

    /// <summary>Sums up a bonus over all levels of the subscription up to the given one.</summary>
    private int SumOfVipLevels(int levelIndex, Func<VipLevelCurve, int> bonus) =>
        Live.VipInfo is { Active: true } && VipLevelAt(levelIndex) is { } top ? Data.VipLevelCurve.Where(level => level.Level <= top.Level).Sum(bonus) : 0;

    private VipLevelCurve? VipLevelAt(int level) => Data.VipLevelCurve.Count == 0 ? null : Data.At(Data.VipLevelCurve, level);

    // --- Balances

    /// <summary>Returns the balance. Some currencies are global or belong to the guild.</summary>
    public Currency? GetCurrency(string currencyId) => GetCurrency(currencyId, Data);

    internal Currency? GetCurrency(string currencyId, Data data)
    {
        if (!data.Currencies.TryGetValue(currencyId, out var currency)) return null;
        var balances = currency.IsGlobal ? GlobalCurrencies : currency.IsGuild && InGuild ? GuildInfo!.Currencies : Currencies;
        return balances?.GetValueOrDefault(currencyId);
    }
}
