/*
 * Builds temporary heroes and relics and looks up the items of rewards, without callers having to
 * pass the configuration. Each member reads ConfigManager.Data at the time of the call and keeps
 * no result here. Hero and Relic on a reward delegate to its own methods, while the other
 * properties go through Find with their item type and the matching table.
 */
using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Resolves the ids in rewards and cards to the records of the current configuration.</summary>
public static class Shown
{
    extension(Profile.Hero)
    {
        public static Profile.Hero TempHero(string configHeroId, int xp, int level, int awakeningLevel, string? skin = null) =>
            Profile.Hero.TempHero(ConfigManager.Data, configHeroId, xp, level, awakeningLevel, skin);
    }

    extension(Profile.Relic)
    {
        public static Profile.Relic TempRelic(string configRelicId, int xp, int level) => Profile.Relic.TempRelic(ConfigManager.Data, configRelicId, xp, level);
    }

    /// <summary>Each property is non-null only for rewards of its kind.</summary>
    extension(Reward reward)
    {
        public Profile.Hero? Hero => reward.GetHero(ConfigManager.Data);
        public Profile.Relic? Relic => reward.GetRelic(ConfigManager.Data);
        public Config.Hero? ConfigHero => Find(reward, LootItemType.Hero, ConfigManager.Data.Heroes);
        public Config.Relic? ConfigRelic => Find(reward, LootItemType.Relic, ConfigManager.Data.Relics);
        public Catalyst? Catalyst => Find(reward, LootItemType.Catalyst, ConfigManager.Data.Catalysts);
        public Config.Currency? Currency => Find(reward, LootItemType.Currency, ConfigManager.Data.Currencies);
        public Gift? Gift => Find(reward, LootItemType.Gift, ConfigManager.Data.Gifts);
        public Scroll? Scroll => Find(reward, LootItemType.Scroll, ConfigManager.Data.Scrolls);
        public Crate? Crate => Find(reward, LootItemType.Crate, ConfigManager.Data.Crates);
        public InboxCampaign? Campaign => Find(reward, LootItemType.InboxCampaign, ConfigManager.Data.InboxCampaigns);
        public Config.Skin? Skin => Find(reward, LootItemType.Skin, ConfigManager.Data.Skins);
    }

    /// <summary>
    /// Compares the type before the id, so a Gift reward whose id also occurs in Crates still gives
    /// null for Crate. Null also results if the type matches but the table lacks the id, so a
    /// matching type doesn't prove that there is a record.
    /// </summary>
    private static T? Find<T>(Reward reward, LootItemType type, OrderedMap<string, T> table) where T : class =>
        reward.Type == type ? table.GetValueOrDefault(reward.Id) : null;
}
