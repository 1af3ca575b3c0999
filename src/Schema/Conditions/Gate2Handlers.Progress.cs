using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>
/// Conditions on the player's progress. One matching id is enough. Without any ids, the result is false, whether the
/// condition asks for completed or for not completed.
/// </summary>
public static partial class Gate2Handlers
{
    private static bool HandleGate(RankGate gate, in GateContext ctx) =>
        IsOpen(ctx.Player.GetRankUnlock(gate.Show, gate.Unlock, gate.Hide), ctx);

    private static bool HandleGate(VipSubscriptionGate gate, in GateContext ctx)
    {
        var isActive = ctx.Player.VipInfo?.Active ?? false;
        if (gate.Status == (isActive ? VipStatus.NotActive : VipStatus.Active)) return false;
        return IsOpen(ctx.Player.GetVipLevelUnlock(gate.Show, gate.Unlock, gate.Hide), ctx);
    }

    private static bool IsOpen(RankUnlock state, in GateContext ctx) => ctx.ForUnlock ? state == RankUnlock.Available : state != RankUnlock.Hidden;

    private static bool HandleGate(GuildRolesGate gate, in GateContext ctx) => ctx.Player.InGuild && gate.Role.Contains(ctx.Player.GuildBasicInfo!.MemberType);

    private static bool HandleGate(QuestGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (IsSo(ctx.Player.Quests?.GetValueOrDefault(id), gate.Mode, ctx)) return true;
        return false;
    }

    private static bool IsSo(QuestInfo? quest, QuestGateMode mode, in GateContext ctx)
    {
        var isCompleted = quest?.Status == QuestStatus.Completed;
        return mode switch
        {
            QuestGateMode.Active => IsActive(ctx),
            QuestGateMode.NotActive => !IsActive(ctx),
            QuestGateMode.Completed => isCompleted,
            QuestGateMode.NotCompleted => !isCompleted,
            _ => false,
        };

        // A quest ends with its event.
        bool IsActive(in GateContext ctx) =>
            quest is not null && !isCompleted
                && (ctx.Data.Quests.GetValueOrDefault(quest.QuestId)?.Gate2 is not { } gate || ctx.Data.GetEventInfo(gate, unionPhases: false) is not null);
    }

    /// <summary>Ignores recipes that the configuration doesn't contain.</summary>
    private static bool HandleGate(CraftingRecipeGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (ctx.Data.CraftingRecipes.TryGetValue(id, out var recipe) && IsSo(recipe, id, gate.Mode, ctx)) return true;
        return false;
    }

    /// <summary>Checks only what the mode needs, since a recipe's own condition may depend on whether the recipe is completed.</summary>
    private static bool IsSo(CraftingRecipe recipe, string id, CraftingRecipeGateMode mode, in GateContext ctx) => mode switch
    {
        CraftingRecipeGateMode.Craftable => recipe.GetSatisfaction(ctx.Data, ctx.Live).Craftable,
        CraftingRecipeGateMode.NotCraftable => !recipe.GetSatisfaction(ctx.Data, ctx.Live).Craftable,
        CraftingRecipeGateMode.Crafted => IsCrafted(id, ctx),
        CraftingRecipeGateMode.NotCrafted => !IsCrafted(id, ctx),
        CraftingRecipeGateMode.Available => new GateContext(ctx.Live, ctx.Data).Allows(recipe.Gate2),
        CraftingRecipeGateMode.NotAvailable => !new GateContext(ctx.Live, ctx.Data).Allows(recipe.Gate2),
        _ => throw new UnreadableGateException($"unknown crafting recipe gate mode: {mode}"),
    };

    private static bool IsCrafted(string id, in GateContext ctx) => ctx.Live.CompletedCraftingRecipeIds?.Contains(id) ?? false;

    /// <summary>Ignores campaigns that the configuration doesn't contain.</summary>
    private static bool HandleGate(InboxCampaignGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (ctx.Data.InboxCampaigns.TryGetValue(id, out var campaign) && IsSo(campaign, gate.Mode, ctx)) return true;
        return false;
    }

    private static bool IsSo(InboxCampaign campaign, InboxCampaignGateMode mode, in GateContext ctx) => mode switch
    {
        InboxCampaignGateMode.Active => campaign.IsActive(ctx.Data, ctx.Live),
        InboxCampaignGateMode.NotActive => !campaign.IsActive(ctx.Data, ctx.Live),
        InboxCampaignGateMode.Claimable => campaign.CanClaim(ctx.Data, ctx.Live),
        InboxCampaignGateMode.Claimed => campaign.IsActive(ctx.Data, ctx.Live) && !campaign.CanClaim(ctx.Data, ctx.Live),
        InboxCampaignGateMode.InRecap => campaign.IsInRecap(ctx.Data, ctx.Live),
        InboxCampaignGateMode.Finished => campaign.IsFinished(ctx.Live),
        _ => throw new UnreadableGateException($"unknown inbox campaign gate mode: {mode}"),
    };
}
