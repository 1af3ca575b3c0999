using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A dialog with a title and a close button around content that its model provides.</summary>
public sealed class GenericPrefabModalController : ScalingModalController<GenericPrefabModel>
{
    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required Image Background { get; init; }
    [Set] public required Label TitleText { get; init; }

    /// <summary>The parent of the content, between the two paddings.</summary>
    [Set] public required SceneObject Content { get; init; }

    [Set] public required LayoutElement TopPaddingAnchor { get; init; }
    [Set] public required LayoutElement BottomPaddingAnchor { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    /// <summary>Cover the upper and lower edges of the content.</summary>
    [Set] public required Image[] FadeScrims { get; init; }

    public SceneObject? PrefabInstance { get; private set; }

    protected override Transform ScaledPanel => Popup;

    public override bool WaitForAnimatingOutSceneController => true;
    public override string GetName() => nameof(GenericPrefabModalController);

    public override SceneModel DebugSceneModel() => new GenericPrefabModel("")
    {
        TitleText = "SAMPLE",
        Prefab = "text/heading",
        ConfigureCB = static (content, _) => content.Need<Label>().Text = "The content"
    };

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        TitleText.Text = model.Title;
        Background.Visible = model.ShowDefaultBackground;
        if (model.OverridePopupWidth > 0) Popup.SetSize(Axis.Horizontal, model.OverridePopupWidth);
        TopPaddingAnchor.PreferredHeight = model.TopPaddingHeight;
        BottomPaddingAnchor.PreferredHeight = model.BottomPaddingHeight;
        foreach (var scrim in FadeScrims) scrim.Object.Active = model.ShowFadeScrims;
        PrefabInstance = Content.Make(model.Prefab);
        PrefabInstance.SiblingIndex = BottomPaddingAnchor.Object.SiblingIndex;
        model.ConfigureCB(PrefabInstance, model.UserInfo);
        CloseButton.Setup(_ =>
        {
            model.ReportCancel();
            ModalManager.Instance.PopModal();
        });
        CloseButton.Object.Active = model.ShowCloseButton;
        yield break;
    }

    public override void OnScrimPressedCallback()
    {
        if (Model.BackButtonOverrideCallback is { } callback) callback(null);
        else base.OnScrimPressedCallback();
    }
}
