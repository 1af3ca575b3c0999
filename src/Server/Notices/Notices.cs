using QV.Config;
using QV.Protocol;

namespace QV.Server;

public sealed class NewItemSeen : Handler<NewItemSeenRequest, NewItemSeenResponse>
{
    public override NewItemSeenResponse Answer(NewItemSeenRequest ask, Player player)
    {
        foreach (var (kind, seen) in ask.NewItemsSeen)
        {
            var marked = kind switch
            {
                LootItemType.Hero => player.Profile.NewHeroes,
                LootItemType.Skin => player.Profile.NewSkins,
                _ => null,
            };
            marked?.ExceptWith(seen.NewItemIds);
        }
        return new();
    }
}

/// <summary>Remembers which offers need no mark any more.</summary>
public sealed class SeenOffer : Handler<SeenOfferRequest, SeenOfferResponse>
{
    public override SeenOfferResponse Answer(SeenOfferRequest ask, Player player)
    {
        (player.Profile.SeenOfferIds ??= []).UnionWith(ask.SeenOfferIds.Where(id => player.Realm.Config.CardOffers.ContainsKey(id) || player.Realm.Config.GachaOffers.ContainsKey(id)));
        return new();
    }
}

/// <summary>Leads the tutorial on: the states that wait for this hint end, and their successors begin.</summary>
public sealed class ShownHint : Handler<ShownHintRequest, ShownHintResponse>
{
    public override ShownHintResponse Answer(ShownHintRequest ask, Player player)
    {
        var states = player.Profile.TutorialStates ??= [];
        if (player.Realm.Rules.Hints.TryGetValue(ask.Hint, out var step) && states.RemoveAll(step.Closes.Contains) > 0) states.AddRange(step.Opens.Except(states).ToList());
        return new();
    }
}

/// <summary>A version of 0 was not asked for; it takes nothing back.</summary>
public sealed class AcceptLegal : Handler<LegalAcceptRequest, LegalAcceptResponse>
{
    public override LegalAcceptResponse Answer(LegalAcceptRequest ask, Player player)
    {
        player.Stats.TermsOfServiceVersion = Math.Max(player.Stats.TermsOfServiceVersion, ask.TermsOfServiceVersion);
        player.Stats.PrivacyPolicyVersion = Math.Max(player.Stats.PrivacyPolicyVersion, ask.PrivacyPolicyVersion);
        if (ask.IsSetIdfaOptIn) player.Stats.IdfaOptIn = ask.IdfaOptIn;
        return new();
    }
}

/// <summary>There is nobody to push messages; the device is thanked all the same.</summary>
public sealed class RegisterDevice : Handler<RegisterDeviceRequest, RegisterDeviceResponse>
{
    public override RegisterDeviceResponse Answer(RegisterDeviceRequest ask, Player player) => new();
}
