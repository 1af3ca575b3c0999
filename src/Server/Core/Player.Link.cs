using QV.Config;
using QV.Profile;
using Data = QV.Profile.Player;

namespace QV.Server;

public sealed partial class Player
{
    private bool _isLinked;

    /// <summary>
    /// The profile as the client gets it, linked with the current release: heroes know their stats, and conditions and
    /// recipes can be checked.
    /// </summary>
    public Data Profile
    {
        get
        {
            if (!_isLinked) Link();
            return _profile;
        }
    }

    /// <summary>Whether a condition of the content holds for this player, as on the client.</summary>
    /// <param name="forUnlock">Whether the content can be used, not only seen.</param>
    public bool Allows(Gate2? gate, bool forUnlock = false) => new GateContext(Profile, Game.Config, forUnlock).Allows(gate);

    /// <summary>
    /// Links the profile again. Needed only after adding heroes, relics, quests or other records by hand: <see cref="Grant(Reward)"/>
    /// links what it adds.
    /// </summary>
    public void Link()
    {
        (_isLinked, _isUntouched) = (true, false);
        FillMissingMembers();
        // Create these members now, so that reading them later doesn't change the profile.
        _ = (Currencies, Heroes, Relics, Friends, FriendRequests, InboxMessages, Quests, AllyMissions, CampaignClaims, Gifts);
        (_profile.Catalysts, _profile.Crates, _profile.Scrolls) = (_profile.Catalysts ?? [], _profile.Crates ?? [], _profile.Scrolls ?? []);
        SeparateRetiredItems();
        ContentUpdate.Apply(this);
        _profile.GlobalCurrencies = Game.GlobalCurrencies;
        _profile.Setup(Game.Config);
        RestockOffers();
        UpdateVip();
        LootBoxes.Update(this);
        CompleteTeams();
        Membership.Refresh(this);
        // Clients offer skins only for heroes that say what they wear.
        foreach (var hero in Heroes.Values.Where(static hero => hero.Skin is null)) hero.Skin = ProfileConstants.NoSkin;
        CorrectClock();
    }

    /// <summary>Fills missing and unreadable members with those of a new player.</summary>
    private void FillMissingMembers()
    {
        var beginning = Game.Rules.NewPlayer;
        foreach (var field in Data.StaticShape.Fields)
            if (beginning.IsSet(field.Member) && !_profile.IsSet(field.Member))
                _profile[field.Member] = Stored.Read(Stored.Write(new Data { [field.Member] = beginning[field.Member] }), new Data())[field.Member];
    }

    /// <summary>Sets aside heroes and relics that the current release doesn't know, and restores those that it knows again.</summary>
    private void SeparateRetiredItems()
    {
        var (config, retired) = (Game.Config, Notes.Retired);
        foreach (var hero in retired?.Heroes?.Values.Where(hero => config.Heroes.ContainsKey(hero.ConfigHeroId)).ToArray() ?? [])
        {
            retired!.Heroes!.Remove(hero.HeroId);
            Heroes.TryAdd(hero.HeroId, hero);
        }
        foreach (var relic in retired?.Relics?.Values.Where(relic => config.Relics.ContainsKey(relic.ConfigRelicId)).ToArray() ?? [])
        {
            retired!.Relics!.Remove(relic.RelicId);
            Relics.TryAdd(relic.RelicId, relic);
        }
        // If the leader was set aside, the strongest remaining hero leads.
        foreach (var hero in Heroes.Values) hero.Setup(config, _profile);
        foreach (var hero in Heroes.Values.Where(hero => !config.Heroes.ContainsKey(hero.ConfigHeroId)).ToArray())
        {
            RemoveHero(hero.HeroId);
            ((Notes.Retired ??= new()).Heroes ??= [])[hero.HeroId] = hero;
        }
        foreach (var relic in Relics.Values.Where(relic => !config.Relics.ContainsKey(relic.ConfigRelicId)).ToArray())
        {
            RemoveRelic(relic.RelicId);
            ((Notes.Retired ??= new()).Relics ??= [])[relic.RelicId] = relic;
        }
    }
}
