using QV.Protocol.Debug;

namespace QV;

public sealed class DebugRaidBossesCategory : DebugCategory
{
    private const string Main = "Raid Boss 👽";

    public override DebugCategoryOrder Order => DebugCategoryOrder.RaidBosses;

    protected override void SetupLayout()
    {
        var data = ConfigManager.Data;
        AddCategoryButton(Main);
        AddButton("Refresh RaidBosses", static () => new RefreshRaidBossListRequest());
        foreach (var option in data.DebugRaidBossOptions.Values.OrderBy(static option => option.DisplayOrder))
        {
            if (data.RaidBosses.GetValueOrDefault(option.RaidBossId) is not { } boss) continue;
            AddCategoryButton(option.Folders is { Length: > 0 } folder ? folder : Main);
            foreach (var level in option.Levels)
                AddButton(option.DisplayName is { Length: > 0 } name ? name : $"Lv {level} {boss.Display}",
                    () => new SpawnRaidBossRequest(boss.RaidBossId, level));
        }
    }
}
