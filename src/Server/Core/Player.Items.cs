using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>The inbox campaigns whose remaining gifts are being granted. A campaign can be among its own gifts, and must not end again then.</summary>
    private readonly HashSet<string> _endingCampaigns = [];

    /// <returns>What was granted, in the same order: see <see cref="Grant(Reward)"/>.</returns>
    public List<Reward> Grant(IEnumerable<Reward> rewards) => [.. rewards.Select(Grant).OfType<Reward>()];

    /// <summary>
    /// Grants a reward. Levels of heroes and relics count from 0 here; rewards that the configuration lists are made with
    /// <see cref="Reward.FromConfig"/>.
    /// </summary>
    /// <returns>The reward with the profile id of a new hero or relic, as clients want it in responses. Null for an item
    /// that the current release doesn't know. The player gets it with a release that does.</returns>
    public Reward? Grant(Reward reward)
    {
        if (!IsKnown(reward))
        {
            Retired.Rewards.Add(new(reward.Copy()));
            return null;
        }
        var granted = new Reward(reward.Id, reward.Type, reward.Amount);
        if (reward.IsSetAmount2) granted.Amount2 = reward.Amount2;
        switch (reward.Type)
        {
            case LootItemType.Hero: granted.ProfileId = AddHero(reward).HeroId; break;
            case LootItemType.Relic: granted.ProfileId = AddRelic(reward).RelicId; break;
            case LootItemType.Skin: AddSkin(reward.Id); break;
            case LootItemType.InboxCampaign: BeginCampaign(reward.Id); break;
            case LootItemType.Catalyst when Game.Config.Catalysts[reward.Id] is { IsSkinShard: true } shard && AmountOf(LootItemType.Skin, shard.SkinId!) > 0:
                TurnIntoDust(reward.Id, reward.Amount);
                break;
            default: Add(reward.Type, reward.Id, reward.Amount); break;
        }
        if (reward.Type == LootItemType.Currency) this.Count(QuestType.CurrencyEarn, reward.Id, reward.Amount);
        else if (reward.Type == LootItemType.Hero) this.Count(QuestType.HeroEarn, reward.Id);
        return granted;
    }

    /// <summary>Removes a hero from the collection and from everything that refers to it. If it was the leader, another hero becomes the leader.</summary>
    /// <returns>False when the player doesn't have that hero.</returns>
    public bool RemoveHero(string heroId)
    {
        if (!Heroes.Remove(heroId)) return false;
        ClearSlots(heroId);
        Profile.NewHeroes?.Remove(heroId);
        if (Profile.LeaderHeroId == heroId) Profile.LeaderHeroId = NextLeader()?.HeroId ?? "";
        return true;
    }

    /// <summary>Removes a relic from the collection and from all teams.</summary>
    /// <returns>False when the player doesn't have that relic.</returns>
    public bool RemoveRelic(string relicId)
    {
        if (!Relics.Remove(relicId)) return false;
        ClearSlots(relicId);
        return true;
    }

    private IEnumerable<Team> Teams => Profile.TeamGroups?.SelectMany(group => group.Teams) ?? [];

    /// <summary>The slots for heroes and relics, under names that stay the same when teams are added.</summary>
    private IEnumerable<(string Name, List<string> Ids)> SlotLists
    {
        get
        {
            foreach (var (number, group) in (Profile.TeamGroups ?? []).Index())
                foreach (var (index, team) in group.Teams.Index())
                {
                    yield return ($"{number}/{index}/heroes", team.HeroIds);
                    yield return ($"{number}/{index}/relics", team.RelicIds);
                }
            if (Profile.GuildWarDefenderTeamInfo is { } defenders)
            {
                yield return ("defenders/heroes", defenders.HeroIds);
                yield return ("defenders/relics", defenders.RelicIds);
            }
            if (Profile.FeaturedHeroes is { } featured) yield return ("featured", featured);
        }
    }

    private void ClearSlots(string id)
    {
        foreach (var (_, slots) in SlotLists)
            for (var i = 0; i < slots.Count; i++)
                if (slots[i] == id) slots[i] = ProfileConstants.EmptyString;
    }

    /// <summary>The first hero of the first team that has one, else the strongest.</summary>
    private Profile.Hero? NextLeader() =>
        Teams.SelectMany(team => team.HeroIds).Select(id => Heroes.GetValueOrDefault(id)).OfType<Profile.Hero>().FirstOrDefault()
            ?? Heroes.Values.Where(hero => hero.ConfigHero is not null).MaxBy(hero => hero.Power);

    private Profile.Hero AddHero(Reward reward)
    {
        var level = Math.Clamp((int)reward.Amount, 0, Game.Config.Heroes[reward.Id].LevelMax);
        var hero = new Profile.Hero(NewId(), reward.Id, 0, level, Game.Time, (int)reward.Amount2) { Skin = ProfileConstants.NoSkin };
        hero.Setup(Game.Config, Profile);
        Heroes.Add(hero.HeroId, hero);
        (Profile.NewHeroes ??= []).Add(hero.HeroId);
        (Profile.HeroHistories ??= [])[reward.Id] = HeroHistory.Owned;
        return hero;
    }

    private Profile.Relic AddRelic(Reward reward)
    {
        var relic = new Profile.Relic(NewId(), reward.Id, 0,
            Math.Clamp((int)reward.Amount, 0, Math.Max(0, Game.Config.Relics[reward.Id].LevelCurve.Count - 1)), Game.Time);
        relic.Setup(Game.Config, Profile);
        Relics.Add(relic.RelicId, relic);
        return relic;
    }

    /// <summary>Players own a skin once. Further copies, and shards that are left over, turn into dust.</summary>
    private void AddSkin(string id)
    {
        if (!(Profile.Skins ??= []).TryAdd(id, new(id, Game.Time)))
        {
            Notes.DuplicateSkins.Add(id);
            Profile.HasAutoDustToShow = true;
            return;
        }
        (Profile.NewSkins ??= []).Add(id);
        if (Game.Config.Skins[id].ShardCatalystId is { Length: > 0 } shard && AmountOf(LootItemType.Catalyst, shard) is > 0 and var left
            && TryPay(LootItemType.Catalyst, shard, left))
            TurnIntoDust(shard, left);
    }

    private void TurnIntoDust(string shard, long amount)
    {
        Notes.SurplusShards[shard] = Notes.SurplusShards.GetValueOrDefault(shard) + amount;
        Profile.HasAutoDustToShow = true;
    }

    /// <summary>Adds an inbox campaign, or restarts it.</summary>
    private void BeginCampaign(string id)
    {
        EndCampaign(id);
        CampaignClaims.TryAdd(id, new(id, 0, DateTimeUTC.Epoc, Game.Time));
        (Profile.InboxCampaignsToShow ??= []).Add(id);
    }

    /// <summary>Ends an inbox campaign, unless it is endless, and pays at once what is left of it. So nobody loses anything by getting it again.</summary>
    internal List<Reward> EndCampaign(string id)
    {
        var campaign = Game.Config.InboxCampaigns[id];
        var isFinished = campaign.IsFinished(Profile);
        if (campaign.IsUnlimited || _endingCampaigns.Contains(id) || !CampaignClaims.Remove(id, out var claim) || isFinished) return [];
        var steps = Game.Rules.CampaignSteps.GetValueOrDefault(id) ?? [];
        _endingCampaigns.Add(id);
        var rest = Grant(steps.Take(claim.ClaimIndex..campaign.TotalClaims).SelectMany(static step => step.Rewards));
        _endingCampaigns.Remove(id);
        return rest;
    }

    private bool IsKnown(Reward reward) => IsKnown(reward.Type, reward.Id);

    internal bool IsKnown(LootItemType type, string id) => type switch
    {
        LootItemType.Catalyst => Game.Config.Catalysts.ContainsKey(id),
        LootItemType.Currency => Game.Config.Currencies.ContainsKey(id),
        LootItemType.Hero => Game.Config.Heroes.ContainsKey(id),
        LootItemType.Gift => Game.Config.Gifts.ContainsKey(id),
        LootItemType.Relic => Game.Config.Relics.ContainsKey(id),
        LootItemType.Scroll => Game.Config.Scrolls.ContainsKey(id),
        LootItemType.Crate => Game.Config.Crates.ContainsKey(id),
        LootItemType.InboxCampaign => Game.Config.InboxCampaigns.ContainsKey(id),
        LootItemType.Skin => Game.Config.Skins.ContainsKey(id),
        _ => false,
    };

    private static string NewId() => Guid.NewGuid().ToString("N");
}
