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
        ContentUpdate.Apply(this);
        SeparateRetiredItems();
        _profile.GlobalCurrencies = Game.GlobalCurrencies;
        _profile.Setup(Game.Config);
        RestockOffers();
        UpdateVip();
        LootBoxes.Update(this);
        CompleteTeams();
        Membership.Refresh(this);
        CorrectClock();
        SeparateRetiredRewards();
        CountRetiredVictories();
    }

    /// <summary>Fills missing and unreadable members with those of a new player.</summary>
    private void FillMissingMembers()
    {
        var beginning = Game.Rules.NewPlayer;
        foreach (var field in Data.StaticShape.Fields)
            if (beginning.IsSet(field.Member) && !_profile.IsSet(field.Member))
                _profile[field.Member] = Stored.Read(Stored.Write(new Data { [field.Member] = beginning[field.Member] }), new Data())[field.Member];
    }
}
