using Vantorial.Engine;

namespace QV;

/// <summary>A dialog with the caller's own template as its content, in a shared frame.</summary>
public sealed class GenericPrefabModel(string analyticsDetails) : SceneModel
{
    public delegate void ConfigureGenericPrefabInstance(SceneObject instance, object? userInfo);

    public string TitleText { private get; init; } = "";
    public override string Title => TitleText;

    /// <summary>The template of the content, such as "battle/practiceResults".</summary>
    public required string Prefab { get; init; }

    /// <summary>Passed to <see cref="ConfigureCB"/>.</summary>
    public object? UserInfo { get; init; }

    /// <summary>Fills the content.</summary>
    public required ConfigureGenericPrefabInstance ConfigureCB { get; init; }

    /// <summary>
    /// Replaces the default action of the back key and of a tap outside, which is to close the dialog.
    /// </summary>
    public Action<object?>? BackButtonOverrideCallback { get; init; }

    public bool ShowCloseButton { get; init; } = true;
    public bool ShowDefaultBackground { get; init; } = true;

    /// <summary>Whether the upper and lower edges of the content fade out, for content that scrolls.</summary>
    public bool ShowFadeScrims { get; init; }

    /// <summary>0 or less uses the width from the scene.</summary>
    public float OverridePopupWidth { get; init; } = -1;

    /// <summary>Units above and below the content.</summary>
    public float TopPaddingHeight { get; init; } = 24.5f;

    /// <inheritdoc cref="TopPaddingHeight"/>
    public float BottomPaddingHeight { get; init; }

    /// <summary>The screen and its details on which a button has opened the dialog, for reports.</summary>
    private (string Screen, string Details)? OpenedOn { get; set; }

    public override Scene Scene => Scene.GenericPrefabModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => analyticsDetails;

    /// <summary>Opens the dialog, and reports the press of the button that led to it.</summary>
    /// <returns>Ends when the dialog has gone.</returns>
    public IWait OpenByButton()
    {
        OpenedOn = ($"{SceneManager.Instance.CurrentScene}", SceneManager.Instance.SceneController?.SceneModel?.AnalyticsDetails ?? "");
        Analytics.Instance.NavigationButtonPress(OpenedOn.Value.Screen, OpenedOn.Value.Details, $"{Scene}", Title);
        return ModalManager.Instance.PushModal(this);
    }

    /// <summary>Reports the way back.</summary>
    public void ReportCancel()
    {
        if (OpenedOn is var (screen, details)) Analytics.Instance.NavigationButtonPress($"{Scene}", "Cancel", screen, details);
    }
}
