using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the accepted versions of the legal documents. A version of 0 means "not asked", and leaves the stored one unchanged.</summary>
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
