using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Leaves the rest of a loot box, so that the next one opens.</summary>
public sealed class BoxSkipButton : TemplateButton
{
    private string _id = "";

    [Set, TemplateSymbol(TemplateSymbolType.LootBox)] public string BoxId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(BoxId);
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param)
    {
        if (ProfileManager.Player.LootBoxes?.GetValueOrDefault(_id) is not { SkipAvailable: true }) return;
        LogNavigation("SkipLootBox", _id);
        // The modal can close before the answer arrives.
        SceneManager.Instance.StartRoutine(Skip(_id));
        NavigationUtil.LeaveModal(this);
    }

    /// <summary>Skips the rest of a box, and refreshes the screen.</summary>
    public static IEnumerator Skip(string boxId)
    {
        var response = ThriftServer.Instance.SendWithErrors(new SkipLootBoxRequest(boxId));
        yield return response.Blocking();
        if (response.Payload is null) yield return OffersManager.ExplainRefusal(response.Error);
        SceneManager.Instance.RefreshCurrentScene();
    }
}
