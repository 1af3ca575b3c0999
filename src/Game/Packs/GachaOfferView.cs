using System.Collections;
using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A view of a pack whose look comes from the configuration. It is set up again when the event of the pack changes its phase.</summary>
public sealed class GachaOfferView : TemplateAssetView<GachaOffer>
{
    private const string Clear = "#FFFFFF00";
    private const float CheckSeconds = 0.5f;

    /// <summary>The time between two attempts while the event of the pack doesn't take place.</summary>
    private static readonly TimeSpan Retry = TimeSpan.FromSeconds(5);

    private static readonly ViewSymbols<GachaOffer?> Symbols = new()
    {
        { TemplateSymbolType.Color, "go.bannerColorHex", static offer => offer?.BannerColorHex is { Length: > 0 } color ? color : Clear },
        { "go.doesNotRestock", static offer => offer?.DoesNotRestock == true },
        { "go.glow", static offer => offer?.Glow == true },
        { "go.showBannerTextImage", static offer => $"{offer?.BannerText}" != "" },
        { "go.name", static offer => $"{offer?.Name}" },
        { "go.description", static offer => $"{offer?.Description}" },
        { "go.cost", static offer => Util.Format("{0:N0}", offer?.CurrencyCost ?? 0) },
        { "go.bannerText", static offer => $"{offer?.BannerText}" },
        { "go.rank.available", static offer => RankOf(offer) == RankUnlock.Available },
        { "go.rank.hidden", static offer => RankOf(offer) == RankUnlock.Hidden },
        { "go.rank.locked", static offer => RankOf(offer) == RankUnlock.Locked },
        { "go.phase.preview", static offer => PhaseOf(offer) == EventPhase.Preview },
        { "go.phase.main", static offer => PhaseOf(offer) == EventPhase.Main },
        { "go.phase.recap", static offer => PhaseOf(offer) == EventPhase.Recap },
        { "go.phase.nonevent", static offer => PhaseOf(offer) == EventPhase.NonEvent },
        { TemplateSymbolType.ShowCondition, "go.showcondition", static offer => $"{ShowConditionOf(offer?.Gate2)}" },
        { TemplateSymbolType.DateTime, "go.countdown.datetime", static offer =>
            PhaseOf(offer) is EventPhase.Preview or EventPhase.Main or EventPhase.Recap
                ? GachaBuyButton.EventOf(offer!)!.EndTime.UnixMilliseconds.ToString(CultureInfo.InvariantCulture)
                : "0" },
    };

    private Routine? _refreshing;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    public override void Setup(GachaOffer? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.GachaOfferId ?? "";
        _refreshing?.Stop();
        base.Setup(model, loader, withTemplates);
        if (model is not null && PhaseOf(model) != EventPhase.NonEvent)
            _refreshing = StartRoutine(RefreshLater(GachaBuyButton.EventOf(model)?.EndTime ?? ServerTimeManager.Instance.GetUTC() + Retry));
    }

    private IEnumerator RefreshLater(DateTime end)
    {
        while (ServerTimeManager.Instance.GetUTC() <= end) yield return Wait.Unscaled(CheckSeconds);
        Setup(Model, Loader, Templates);
    }

    /// <summary>Returns what decides who sees the pack: the first condition of a kind that can be named.</summary>
    public static ShowCondition ShowConditionOf(Gate2? gate)
    {
        if (gate is null) return ShowCondition.Always;
        if (gate.IsDisabled()) return ShowCondition.Never;
        foreach (var part in gate.Enumerate())
        {
            var isNegated = part.IsNotGate() && part.Operator!.Gates.Count > 0;
            if (NameOf(isNegated ? part.Operator!.Gates[0] : part, isNegated) is { } condition) return condition;
        }
        return ShowCondition.Always;
    }

    private static ShowCondition? NameOf(Gate2 gate, bool isNegated) => gate switch
    {
        { InGuild: not null } => isNegated ? ShowCondition.NotInGuild : ShowCondition.InGuild,
        { GuildRoles.Role: var roles } when roles.Contains(GuildMemberType.Leader) => ShowCondition.GuildLeader,
        { GuildRoles.Role: var roles } when new[] { GuildMemberType.CoLeader, GuildMemberType.Member1, GuildMemberType.Member2,
            GuildMemberType.Member3 }.All(roles.Contains) => ShowCondition.NotGuildLeader,
        { QuorvikLinked: not null } => isNegated ? ShowCondition.NeverLinkedTheQuorvik : ShowCondition.HasLinkedTheQuorvik,
        { VipSubscription: not null } => isNegated ? ShowCondition.NotVIPActive : ShowCondition.VIPActive,
        _ => null,
    };

    private static EventPhase? PhaseOf(GachaOffer? offer) => offer is null ? null : GachaBuyButton.EventOf(offer)?.Phase;

    private static RankUnlock? RankOf(GachaOffer? offer) =>
        offer is null ? null : offer.Gate2 is { } gate ? ProfileManager.Player.GetRankUnlockInfo(gate).RankUnlock : RankUnlock.Available;
}
