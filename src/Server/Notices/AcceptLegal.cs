using QV.Protocol;

namespace QV.Server;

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
