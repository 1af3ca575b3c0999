using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>What the bars tell of the player's profile.</summary>
internal static class Balances
{
    /// <summary>The server may be that much behind, in milliseconds.</summary>
    private const long ElapseOffset = 300;

    extension(Config.Currency currency)
    {
        public Asset? Icon => ConfigManager.Data.Assets.GetValueOrDefault(currency.SmallAssetId);
    }

    extension(Profile.Currency balance)
    {
        /// <summary>With what has come by itself since the server last told.</summary>
        public long GetEstimatedAmountNow(long rechargeMaxAllowed)
        {
            if (balance.Amount < rechargeMaxAllowed && balance.RechargeRate > 0)
                return Math.Min(rechargeMaxAllowed, balance.Amount + Since(balance.LastRecharge) / balance.RechargeRate);
            if (balance.Amount > 0 && balance.DischargeRate > 0) return Math.Max(0, balance.Amount - Since(balance.LastDecrement) / balance.DischargeRate);
            return balance.Amount;
        }

        /// <returns>-1 when it is full.</returns>
        public long GetEstimatedSecondsToNextRecharge()
        {
            var amount = Math.Max(0, balance.GetEstimatedAmountNow(balance.Max));
            if (amount >= balance.Max || balance.LastRecharge is null) return -1;
            var next = balance.LastRecharge.Unix + balance.RechargeRate * (amount - balance.Amount + 1) + ElapseOffset;
            return (long)Math.Max(0, Math.Round((ServerTimeManager.FromEpoch(next) - ServerTimeManager.Instance.GetUTC()).TotalSeconds));
        }
    }

    extension(Player player)
    {
        public string RankDisplay => ConfigManager.Data.PlayerLevelCurveAt(player.Stats?.Level ?? 0).Display;
        public int NewHeroesCount => player.NewHeroes?.Count ?? 0;
        public int NewSkinsCount => player.NewSkins?.Count ?? 0;

        public bool ClearsSkinConditions => true;

        public bool ShouldShowGuildBadge() => player.InGuild && player.GuildBadgingWhileOffline?.GuildChatMessageWhileOffline == true;

        public long GetXp() => player.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.XpCurrencyId)?.Amount ?? 0;

        /// <summary>How far it is to the next rank, from 0 to 1.</summary>
        public float RankProgress
        {
            get
            {
                var (data, level) = (ConfigManager.Data, player.Stats?.Level ?? 0);
                var (from, to) = (data.PlayerLevelCurveAt(level).Xp, data.PlayerLevelCurveAt(level + 1).Xp);
                return to > from ? Math.Clamp((float)(player.GetXp() - from) / (to - from), 0, 1) : 1;
            }
        }
    }

    private static long Since(DateTimeUTC? time) => time is null
        ? 0
        : Math.Max(0, (long)(ServerTimeManager.Instance.GetUTC() - ServerTimeManager.FromEpoch(time.Unix)).TotalMilliseconds - ElapseOffset);
}
