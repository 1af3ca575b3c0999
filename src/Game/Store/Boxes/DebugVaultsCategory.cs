using QV.Profile;
using QV.Protocol.Debug;

namespace QV;

public sealed class DebugVaultsCategory : DebugCategory
{
    private static readonly int[] Draws = [50, 100, 500, 1000, 2500];

    public override DebugCategoryOrder Order => DebugCategoryOrder.Vaults;

    protected override void SetupLayout()
    {
        AddCategoryButton("Vaults <sprite=1f4b8-1f38a>");
        AddButton("Reset Vaults", static () => new ResetLootBoxesRequest());
        var states = ProfileManager.Player.LootBoxes ?? [];
        // Completed vaults come first, and those that wait for others last.
        foreach (var box in ConfigManager.Data.LootBoxes.Values.Where(box => states.ContainsKey(box.LootBoxId))
                     .OrderBy(static box => box.PrereqLootBoxId != "")
                     .ThenBy(box => states[box.LootBoxId].Status switch { LootBoxStatus.Active => 1, LootBoxStatus.Locked => 2, _ => 0 })
                     .ThenBy(static box => box.LootBoxId, StringComparer.Ordinal))
        {
            var (id, status) = (box.LootBoxId, states[box.LootBoxId].Status);
            AddLabel($"{id} => {box.Display} (Status: {status})");
            if (status != LootBoxStatus.Active) continue;
            AddButtonsRow(
                ("Force Skip", () => Send(new SkipLootBoxRequest(id))),
                ("Almost Skip", () => Send(new SetLootBoxSkipGroupAmountRequest(id, amountToLeave: 1))),
                ("Almost Done", () => Send(new SetLootBoxAllGroupAmountRequest(id, amountToLeave: 1))));
            AddButtonsRow([.. Draws.Select(amount => ($"Draw {amount}", (Action)(() => Send(new DrawLootBoxRequest(id, amount)))))]);
        }
    }
}
