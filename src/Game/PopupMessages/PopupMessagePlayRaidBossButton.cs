using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessagePlayRaidBossButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.RaidBoss)] public string RaidBossActivityId { get; set; } = "";

    protected override string Subject => RaidBossActivityId;
    protected override SceneModel? PlaceOf(string subject) => NavigationUtil.ModelForSceneLocation($"RaidBossList/{subject}");
}
