using QV.Protocol;

namespace QV.Server;

/// <summary>Stores the accepted versions of the legal documents. A version of 0 means "not asked", and leaves the stored one unchanged.</summary>
public sealed class AcceptLegal : Handler<LegalAcceptRequest, LegalAcceptResponse>
{
    public override LegalAcceptResponse Handle(LegalAcceptRequest request, Player player)
    {
        player.Stats.TermsOfServiceVersion = Math.Max(player.Stats.TermsOfServiceVersion, request.TermsOfServiceVersion);
        player.Stats.PrivacyPolicyVersion = Math.Max(player.Stats.PrivacyPolicyVersion, request.PrivacyPolicyVersion);
        if (request.IsSetIdfaOptIn) player.Stats.IdfaOptIn = request.IdfaOptIn;
        return new();
    }
}
