using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens the map of a region. On that map itself, it scrolls to the next mission.</summary>
public sealed class RegionButton : RegionElement
{
    public override void Setup(Region region, AssetLoader? loader, Component source) => Object.Need<DarkenButton>().Setup(OnButtonPressed, region);

    private void OnButtonPressed(object? param)
    {
        var region = (Region)param!;
        NavigationUtil.LeaveModal(this);
        if (SceneManager.Instance.PeekScene()?.Model is RegionMapSceneModel shown)
        {
            if (shown.RegionId == region.RegionId)
            {
                SceneManager.Instance.RefreshCurrentScene(this);
                return;
            }
            shown.RemoveFromStack = true;
        }
        SceneManager.Instance.PushScene(RegionMapSceneModel.OpenRegion(region.RegionId)!);
    }
}
