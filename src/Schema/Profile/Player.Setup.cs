using QV.Config;

namespace QV.Profile;

/// <summary>Links the records of a profile with the configuration.</summary>
public partial class Player
{
    private SocialBasicInfo? _card;

    public int NewHeroesCount { get; private set; }
    public int NewSkinsCount { get; private set; }

    /// <summary>Must run after each update, which may contain new records. Removes records that the configuration doesn't contain.</summary>
    public void Setup(Data data)
    {
        _data = data;
        SetupHeroes(data);
        SetupCard();
        SetupCurrencies(data);
        SetupRelics(data);
        foreach (var group in TeamGroups ?? []) group.Setup();
        GuildWarDefenderTeamInfo?.Setup(this);
        Quests ??= [];
        foreach (var quest in Quests.Values) quest.Setup(data, this);
        Skins ??= [];
        GuildInfo?.Setup(data);
        foreach (var war in GuildWars ?? []) war.Value.Setup(data);

        UpdateNewHeroesCount();
        UpdateNewSkinsCount();
        OffersUpdated(forceUpdate: false);
        SetupRaidBosses();
    }

    /// <summary>Returns the player's public profile, or null until the leader is known.</summary>
    public SocialBasicInfo? GetSocialBasicInfo() => _card;

    public void UpdateNewHeroesCount() => NewHeroesCount = Live.NewHeroes?.Count ?? 0;

    public void UpdateNewSkinsCount() => NewSkinsCount = Live.NewSkins?.Count ?? 0;

    private void SetupHeroes(Data data)
    {
        Heroes ??= [];
        List<string>? unknown = null;
        foreach (var (id, hero) in Heroes)
        {
            hero.Setup(data, this);
            if (hero.ConfigHero is null) (unknown ??= []).Add(id);
        }
        Drop(Heroes, unknown);
    }

    private void SetupRelics(Data data)
    {
        Relics ??= [];
        List<string>? unknown = null;
        foreach (var (id, relic) in Relics)
        {
            relic.Setup(data, this);
            if (relic.ConfigRelic is null) (unknown ??= []).Add(id);
        }
        Drop(Relics, unknown);
    }

    /// <summary>A newer server may send ids that this configuration doesn't contain.</summary>
    private void Drop<T>(OrderedMap<string, T> from, List<string>? unknown)
    {
        foreach (var id in unknown ?? [])
        {
            Context.Warn($"the configuration has nothing for {from[id]}");
            from.Remove(id);
        }
    }

    private void SetupCard()
    {
        if (BasicInfo is not { } me || LeaderHeroId is not { } id || Heroes!.GetValueOrDefault(id) is not { } leader) return;
        _card = new(me.GamerId, me.Display, me.LastActivity, GetXp(), Stats?.Level ?? 0, leader.Xp, leader.Level, leader.ConfigHeroId, leader.AwakeningLevel)
        {
            GuildBasicInfo = GuildBasicInfo,
            LeaderSkinId = leader.Skin,
        };
    }

    /// <summary>Adds missing balances, so that every currency has one.</summary>
    private void SetupCurrencies(Data data)
    {
        if (Currencies is null) Currencies = [];
        else
        {
            foreach (var (id, currency) in data.Currencies)
            {
                if (!Currencies.TryGetValue(id, out var balance))
                {
                    Currencies[id] = balance = new(id, rechargeRate: 0, amount: 0, max: 0);
                    // Profiles of other players contain only public balances.
                    if (currency.RechargeRate != 0 && Live == this) Context.Error($"Currency omitted from profile, but has a recharge rate: {id}");
                }
                balance.Setup(data);
            }
        }
        GlobalCurrencies ??= [];
        foreach (var balance in GlobalCurrencies.Values) balance.Setup(data);
    }
}
