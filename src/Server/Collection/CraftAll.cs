using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Crafts several recipes once each, in order. Clients list those that can be crafted on their own, so a later one may lack what an earlier one
/// has used: it is skipped.
/// </summary>
public sealed class CraftAll : Handler<ForgeCraftAllRequest, ForgeCraftResponse>
{
    public override ForgeCraftResponse Handle(ForgeCraftAllRequest request, Player player) =>
        new([.. request.CraftingRecipeId.Distinct().Select(id => Craft.Find(id, player)).ToList().SelectMany(recipe => Craft.TryCraft(recipe, player) ?? [])]);
}
