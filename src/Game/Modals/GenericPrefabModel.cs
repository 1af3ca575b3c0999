using Vantorial.Engine;

namespace QV;

/// <summary>Describes a dialog made of the caller's own template, in the frame that many small dialogs share.</summary>
public sealed class GenericPrefabModel(string analyticsDetails) : SceneModel
{
    public delegate void ConfigureGenericPrefabInstance(SceneObject instance, object? userInfo);

    public string TitleText { private get; init; } = "";
    public override string Title => TitleText;

    /// <summary>The template of the content, such as "battle/practiceResults".</summary>
    public required string Prefab { get; init; }

    /// <summary>Handed to <see cref="ConfigureCB"/> as it is.</summary>
    public object? UserInfo { get; init; }

    /// <summary>Fills the content.</summary>
    public required ConfigureGenericPrefabInstance ConfigureCB { get; init; }

    /// <summary>Takes the place of closing by the back key, or by a press beside the dialog.</summary>
    public Action<object?>? BackButtonOverrideCallback { get; init; }

    public bool ShowCloseButton { get; init; } = true;
    public bool ShowDefaultBackground { get; init; } = true;

    /// <summary>0 or less for the width of the scene.</summary>
    public float OverridePopupWidth { get; init; } = -1;

    /// <summary>Units above and below the content.</summary>
    public float TopPaddingHeight { get; init; } = 24.5f;

    /// <inheritdoc cref="TopPaddingHeight"/>
    public float BottomPaddingHeight { get; init; }

    public override Scene Scene => Scene.GenericPrefabModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => analyticsDetails;
}
