using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the parts of the screen that a boss or its activity can replace.</summary>
public sealed partial class RaidBossDetailsController
{
    /// <summary>The boss's own row of buttons, or else that of its activity. Without either, the id is empty.</summary>
    private (string AssetId, IReadOnlyList<string> TemplateIds, IReadOnlyList<TemplatePrefetch> Assets) ButtonsView =>
        ConfigBoss.BattleRallyButtonsAssetId is { Length: > 0 } own
            ? (own, ConfigBoss.BattleRallyButtonsTemplateIds ?? Activity.BattleRallyButtonsTemplateIds, ConfigBoss.BattleRallyButtonsTemplatePrefetch ?? [])
            : (Activity.BattleRallyButtonsAssetId, Activity.BattleRallyButtonsTemplateIds, Activity.BattleRallyButtonsTemplatePrefetch ?? []);

    private List<RaidBossDetailsBattleButton> BattleButtons => BattleRow.GetAllBelow<RaidBossDetailsBattleButton>(inactiveToo: true);

    /// <summary>Takes the place of the button for calling friends before the first attack.</summary>
    private RaidBossDetailsRallyCheckbox? RallyCheckbox => BattleRow.GetBelow<RaidBossDetailsRallyCheckbox>(inactiveToo: true);

    private RaidBossActivity Activity => ConfigBoss.RaidBossActivity!;

    private void PrefetchViews()
    {
        RaidBossParticipantView.PrefetchAssets(Boss, AssetLoader);
        Prefetch(ConfigBoss.HeroBackgroundAssetId, ConfigBoss.HeroBackgroundTemplatePrefetch ?? []);
        Prefetch(ButtonsView.AssetId, ButtonsView.Assets);

        void Prefetch(string assetId, IReadOnlyList<TemplatePrefetch> assets)
        {
            if (assetId != "") TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.Prefab, assetId), .. assets]);
        }
    }

    private void SetupViews()
    {
        if (ConfigBoss.HeroBackgroundAssetId != "")
            AssetLoader.NeedAsset<ObjectTemplate>(ConfigBoss.HeroBackgroundAssetId).Make(Background).Get<RaidBossInstanceView>().Live()
                ?.Setup(Boss, AssetLoader, ConfigBoss.HeroBackgroundTemplateIds);
        if (ButtonsView.AssetId is { Length: > 0 } row) AssetLoader.NeedAsset<ObjectTemplate>(row).Make(BattleRow);
        else BattleRow.Make(BattleRowTemplate);
        foreach (var button in BattleButtons) button.Object.Need<DarkenButton>().Setup(_ => StartRoutine(Attack(button.IsPowerAttackButton)));
        foreach (var button in BattleRow.GetAllBelow<RaidBossDetailsRallyButton>(inactiveToo: true))
            button.Object.Need<DarkenButton>().Setup(_ => GoToRally(null));
        RallyCheckbox.Live()?.SetupCheckbox(Model.IsRallyChecked ?? World.Service<StoredSettings>().GetInt(RallyCheckboxKey) == 1);
    }

    private void ShowButtons()
    {
        BattleRow.GetBelow<RaidBossInstanceView>(inactiveToo: true).Live()?.Setup(Boss, AssetLoader, ButtonsView.TemplateIds);
        foreach (var element in BattleRow.GetAllBelow<RaidBossDetailsElement>(inactiveToo: true)) element.Setup(Observed);
    }
}
