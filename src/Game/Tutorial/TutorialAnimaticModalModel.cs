namespace QV;

/// <summary>A story in pictures, from one of them on.</summary>
public sealed class TutorialAnimaticModalModel : SceneModel
{
    public string AnimaticGroupID { get; init; } = "";
    public int AnimaticIndex { get; set; }

    /// <summary>Once the last picture is gone, however the player has left.</summary>
    public Action<object?>? DidDismissCallback { get; init; }

    public object? DidDismissContext { get; init; }

    public override Scene Scene => Scene.TutorialAnimaticModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => AnimaticGroupID;
}
