namespace QV;

/// <summary>A story in pictures, starting at a given page.</summary>
public sealed class TutorialAnimaticModalModel : SceneModel
{
    public string AnimaticGroupID { get; init; } = "";
    public int AnimaticIndex { get; set; }

    /// <summary>Called when the modal has closed, however the player has closed it.</summary>
    public Action<object?>? DidDismissCallback { get; init; }

    public object? DidDismissContext { get; init; }

    public override Scene Scene => Scene.TutorialAnimaticModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => AnimaticGroupID;
}
