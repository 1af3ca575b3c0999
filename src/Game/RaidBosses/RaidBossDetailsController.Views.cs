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
        if (ConfigBoss.HeroBackgroundAssetId != "") MakeView(ConfigBoss.HeroBackgroundAssetId, ConfigBoss.HeroBackgroundTemplateIds, Background);
        var (row, templates, _) = ButtonsView;
        _buttons = (row == "" ? BattleRow.Make(BattleRowTemplate) : MakeView(row, templates, BattleRow)).Need<RaidBossBattleRow>();
        _buttons.Setup(ConfigBoss);
        _buttons.AttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: false)));
        _buttons.PowerAttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: true)));
        _buttons.RallyButton.Setup(_ => GoToRally(null));
        _buttons.RallyCheckbox.Setup(World.Service<StoredSettings>().GetInt(RALLY_CHECKBOX_KEY) == 1);
    }

    private SceneObject MakeView(string assetId, IReadOnlyList<string> templates, SceneObject parent)
    {
        var made = AssetLoader.NeedAsset<ObjectTemplate>(assetId).Make(parent);
        made.Get<RaidBossInstanceView>().Live()?.Setup(Boss, AssetLoader, templates);
        return made;
    }
}
