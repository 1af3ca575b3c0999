using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the progress on the bar beside it.</summary>
public sealed class QuestProgressBar : QuestElement
{
    /// <summary>Whether a quest that consists of others counts only the completed ones. By default it counts parts of them too.</summary>
    [Set] public bool SimpleProgress { get; set; }

    public override void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source) =>
        Object.Need<HudBar>().Show(info is null ? 0
            : SimpleProgress ? info.NormalizedSimpleProgress()
            : info.NormalizedGranularProgress(ProfileManager.Player));
}
