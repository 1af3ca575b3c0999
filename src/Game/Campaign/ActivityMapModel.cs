namespace QV;

[Place("ActivityMap")]
public sealed class ActivityMapModel() : PlaceModel(Scene.ActivityMap, "ACTIVITY_MAP")
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => $"{PlaceholderTitles.Map}";
}
