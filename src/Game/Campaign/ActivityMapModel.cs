namespace QV;

[Place("ActivityMap")]
public sealed class ActivityMapModel() : PlaceModel(Scene.ActivityMap, "ACTIVITY_MAP");
