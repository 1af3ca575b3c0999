using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed partial class BoardFxController
{
    private readonly Dictionary<int, ObjectTemplate> _crushCallouts = [];

    public void SetCallouts(IReadOnlyDictionary<int, Asset> callouts)
    {
        foreach (var (count, asset) in callouts)
            if (Load(asset) is { } template) _crushCallouts[count] = template;
    }

    public SceneObject? CreateCrushComboVFX(List<MatchGroup> matches)
    {
        if (_gemBoard.Object.Live() is not { } board || !_crushCallouts.TryGetValue(matches.Count, out var template)) return null;
        var callout = template.Make(board);
        if (callout.Get<CalloutFX>() is { } fx)
        {
            fx.Configure(_gemBoard, matches, null);
            callout.Active = false;
        }
        return callout;
    }

    public CollapseFX? CreateCollapseFX(MatchGroup match)
    {
        if (_gemBoard.Object.Live() is not { } board || match.TargetRank?.CollapseVfxAsset is not { } asset || Load(asset) is not { } template) return null;
        var instance = template.Make(board);
        instance.Transform.Position = board.Transform.Position;
        var fx = instance.Need<CollapseFX>();
        fx.Configure(_boardCamera, _boardOverlayCamera, _gemBoard, match);
        instance.Active = false;
        return fx;
    }

    /// <summary>The battle's screen has preloaded them.</summary>
    private ObjectTemplate? Load(Asset asset)
    {
        if (string.IsNullOrEmpty(asset.BundleId)) return World.Service<Assets>().Get<ObjectTemplate>(asset.GetAssetPath());
        var request = BundleManager.Instance.GetAsset<ObjectTemplate>(asset.BundleId, asset.GetAssetPath(), AssetType.Prefab);
        var template = request.Asset;
        request.Release(cachePromote: true);
        return template;
    }
}
