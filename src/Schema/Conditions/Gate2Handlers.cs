using System.Runtime.CompilerServices;
using QV.Config;

namespace QV;

/// <summary>
/// Evaluates conditions for a player at the current time. Used by game and server. Has no side effects; exceptions are
/// handled by <see cref="GateContext.Allows"/>.
/// </summary>
public static partial class Gate2Handlers
{
    public static bool HandleGate(Gate2 gate, in GateContext ctx) =>
        RuntimeHelpers.TryEnsureSufficientExecutionStack() ? Handle(gate, ctx) : throw new UnreadableGateException("a condition depends on itself");

    private static bool Handle(Gate2 gate, in GateContext ctx) => gate.Member switch
    {
        OperatorGate member => HandleGate(member, ctx),
        WhenGate member => HandleGate(member, ctx),
        DisabledGate => false,
        NoOpGate => true,
        RankGate member => HandleGate(member, ctx),
        QuestGate member => HandleGate(member, ctx),
        InGuildGate => ctx.Player.InGuild,
        GuildRolesGate member => HandleGate(member, ctx),
        VipSubscriptionGate member => HandleGate(member, ctx),
        QuorvikLinkedGate => ctx.Player.BasicInfo?.IsLinkedToTheQuorvik ?? false,
        EventGate member => HandleGate(member, ctx),
        CraftingRecipeGate member => HandleGate(member, ctx),
        InboxCampaignGate member => HandleGate(member, ctx),
        CurrencyGate member => HandleGate(member, ctx),
        CatalystGate member => HandleGate(member, ctx),
        ScrollGate member => HandleGate(member, ctx),
        GiftGate member => HandleGate(member, ctx),
        HeroGate member => HandleGate(member, ctx),
        RelicGate member => HandleGate(member, ctx),
        OwnedHeroGate member => HandleGate(member, ctx),
        TestBucketGate member => HandleGate(member, ctx),
        ClientVersionGate member => HandleGate(member, ctx),
        LanguageGate member => HandleGate(member, ctx),
        SkinGate member => HandleGate(member, ctx),
        GlobalCurrencyGate member => HandleGate(member, ctx),
        GuildCurrencyGate member => HandleGate(member, ctx),
        AdvertisingIdGate member => HandleGate(member),
        IncentivizedAdGate => ctx.Data.HasRewardedAds,
        PlatformGate member => HandleGate(member),
        OriginatingStoreGate member => HandleGate(member),
        _ => throw new UnreadableGateException($"empty or too-new gate: {gate}"),
    };

    private static bool HandleGate(OperatorGate gate, in GateContext ctx)
    {
        var gates = gate.Gates;
        switch (gate.Op)
        {
            case GateOp.AND:
                foreach (var operand in gates)
                    if (!HandleGate(operand, ctx)) return false;
                return true;
            case GateOp.OR:
                foreach (var operand in gates)
                    if (HandleGate(operand, ctx)) return true;
                return false;
            case GateOp.NOT:
                return gates is [var denied, ..] && !HandleGate(denied, ctx);
            case GateOp.IF:
                // Without an "else" branch, the condition holds if the "if" part is false.
                return gates is [var condition, ..]
                    && (HandleGate(condition, ctx) ? gates.Count < 2 || HandleGate(gates[1], ctx) : gates.Count != 3 || HandleGate(gates[2], ctx));
            default:
                throw new UnreadableGateException($"unknown gate operator: {gate.Op}");
        }
    }

    private static bool HandleGate(WhenGate gate, in GateContext ctx) => !ShouldEval(gate, ctx.Player.ClientVersion) || HandleGate(gate.Gate, ctx);

    /// <summary>Whether the inner condition applies to a version of the game; by default to this one.</summary>
    public static bool ShouldEval(WhenGate gate, Version? version = null) =>
        gate.VersionComparisonOperator.Eval(version ?? GameVersion.Short, ParseVersion(gate.Version));

    private static bool HandleGate(EventGate gate, in GateContext ctx) => ctx.Data.GetEventInfo(gate.Id, gate.Phases, ctx.UnionPhases) is not null;

    private static Version ParseVersion(string text) =>
        Version.TryParse(text, out var version) ? version : throw new UnreadableGateException($"\"{text}\" is not a version; 1.2 is one");
}
