using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    public OrderedMap<string, Profile.Currency> Currencies => Profile.Currencies ??= [];
    public OrderedMap<string, Profile.Hero> Heroes => Profile.Heroes ??= [];
    public OrderedMap<string, SocialBasicInfo> Friends => Profile.Friends ??= [];
    public List<InboxFriendRequest> FriendRequests => Profile.FriendRequests ??= [];
    public List<InboxMessage> InboxMessages => Profile.InboxMessages ??= [];
    public OrderedMap<string, QuestInfo> Quests => Profile.Quests ??= [];
    public OrderedMap<string, ProfileAllyMission> AllyMissions => Profile.AllyMissions ??= [];
    public OrderedMap<string, InboxCampaignClaimInfo> CampaignClaims => Profile.InboxCampaignClaims ??= [];
    public OrderedMap<string, long> Gifts => Profile.Gifts ??= [];
    public Stats Stats => Profile.Stats!;

    public long Has(string currency) => Currencies.TryGetValue(currency, out var there) ? Recharged(there).Amount : 0;

    /// <returns>False when there is not enough; nothing is taken then.</returns>
    public bool Pay(string currency, long amount)
    {
        if (amount < 0) throw new ArgumentOutOfRangeException(nameof(amount));
        if (Has(currency) < amount) return false;
        if (amount == 0) return true;
        Currencies[currency].Amount -= amount;
        Currencies[currency].LastDecrement = Realm.Time;
        return true;
    }

    public void Grant(IEnumerable<Reward> rewards)
    {
        foreach (var reward in rewards) Grant(reward);
    }

    public void Grant(Reward reward)
    {
        switch (reward.Type)
        {
            case LootItemType.Currency:
                Recharged(CurrencyOf(reward.Id)).Amount += reward.Amount;
                break;
            case LootItemType.Catalyst: Add(Profile.Catalysts ??= [], reward); break;
            case LootItemType.Gift: Add(Gifts, reward); break;
            case LootItemType.Crate: Add(Profile.Crates ??= [], reward); break;
            case LootItemType.Scroll: Add(Profile.Scrolls ??= [], reward); break;
            case LootItemType.Hero:
                var hero = new Profile.Hero(NewId(), reward.Id, 0, (int)reward.Amount, Realm.Time, (int)reward.Amount2);
                Heroes.Add(hero.HeroId, hero);
                (Profile.NewHeroes ??= []).Add(hero.HeroId);
                (Profile.HeroHistories ??= [])[reward.Id] = HeroHistory.Owned;
                break;
            case LootItemType.Relic:
                var relic = new Profile.Relic(NewId(), reward.Id, 0, (int)reward.Amount, Realm.Time);
                (Profile.Relics ??= []).Add(relic.RelicId, relic);
                break;
            case LootItemType.Skin:
                (Profile.Skins ??= []).TryAdd(reward.Id, new(reward.Id, Realm.Time));
                (Profile.NewSkins ??= []).Add(reward.Id);
                break;
            case LootItemType.InboxCampaign:
                // One that was claimed to its end begins anew.
                if (Realm.Config.InboxCampaigns.GetValueOrDefault(reward.Id)?.IsFinished(Profile) == true) CampaignClaims.Remove(reward.Id);
                CampaignClaims.TryAdd(reward.Id, new(reward.Id, 0, DateTimeUTC.Epoc, Realm.Time));
                (Profile.InboxCampaignsToShow ??= []).Add(reward.Id);
                break;
        }
    }

    /// <summary>As others see this player.</summary>
    public SocialBasicInfo Card
    {
        get
        {
            var leader = Profile.LeaderHeroId is { } id && Heroes.TryGetValue(id, out var chosen) ? chosen : Heroes.Values.FirstOrDefault();
            var card = new SocialBasicInfo(Id, Name, LastSeen, (int)Has(Realm.Config.Settings.XpCurrencyId), Stats.Level,
                leader?.Xp ?? 0, leader?.Level ?? 0, leader?.ConfigHeroId ?? "", leader?.AwakeningLevel ?? 0);
            if (leader?.Skin is { } skin) card.LeaderSkinId = skin;
            if (Profile.GuildBasicInfo is { } guild) card.GuildBasicInfo = guild;
            if (Profile.Bio is { } bio) card.InvitationType = bio.InvitationType;
            return card;
        }
    }

    /// <summary>Bots are always about; the hour is enough, so that their cards don't change all the time.</summary>
    private DateTimeUTC LastSeen => Realm.IsBot(Id) ? DateTimeUTC.FromDateTime(Realm.Now.Date.AddHours(Realm.Now.Hour)) : Profile.BasicInfo!.LastActivity;

    /// <summary>Spins a loot table, as often as asked.</summary>
    public List<Reward> Spin(string table, int times)
    {
        var entries = Realm.Rules.LootTables.TryGetValue(table, out var found) ? found.Entries : [];
        var rewards = new List<Reward>();
        for (var total = entries.Sum(entry => entry.Weight); times > 0 && total > 0; times--)
        {
            var at = Realm.Random.Next(total);
            rewards.Add(entries.First(entry => (at -= entry.Weight) < 0).Reward);
        }
        return rewards;
    }

    private static void Add(OrderedMap<string, long> stock, Reward reward) =>
        stock[reward.Id] = stock.GetValueOrDefault(reward.Id) + reward.Amount;

    private static string NewId() => Guid.NewGuid().ToString("N");

    private Profile.Currency CurrencyOf(string id)
    {
        if (Currencies.TryGetValue(id, out var there)) return there;
        var (rate, max) = Realm.Config.Currencies.TryGetValue(id, out var config) ? (config.RechargeRate, config.MaxValue) : (0, int.MaxValue);
        return Currencies[id] = new(id, rate, 0, max) { LastRecharge = Realm.Time };
    }

    /// <summary>To the next rank, which makes room, if there is experience enough.</summary>
    public bool Rise()
    {
        var curve = Realm.Config.PlayerLevelCurve;
        if (Stats.Level + 1 >= curve.Count || Has(Realm.Config.Settings.XpCurrencyId) < curve[Stats.Level + 1].Xp) return false;
        var row = curve[Stats.Level + 1];
        (Stats.Level, Stats.MaxFriends) = (row.Level, row.MaxFriends);
        (Stats.MaxRelicsPerTeam, Stats.MaxScrollsPerTeam) = (row.MaxRelicsPerTeam, row.MaxScrollsPerTeam);
        CurrencyOf(Realm.Config.Settings.StaminaCurrencyId).Max = row.MaxStamina;
        return true;
    }

    /// <summary>Adds what time has brought since the last look. What was earned may exceed the limit; time doesn't add to it.</summary>
    private Profile.Currency Recharged(Profile.Currency currency)
    {
        if (currency.RechargeRate <= 0) return currency;
        var last = currency.LastRecharge?.ToDateTime() ?? Realm.Now;
        var units = (long)((Realm.Now - last).TotalMilliseconds / currency.RechargeRate);
        if (currency.Amount >= currency.Max) currency.LastRecharge = Realm.Time;
        else if (units > 0)
        {
            currency.Amount = Math.Min(currency.Max, currency.Amount + units);
            currency.LastRecharge = DateTimeUTC.FromDateTime(last.AddMilliseconds(units * (double)currency.RechargeRate));
        }
        return currency;
    }
}
