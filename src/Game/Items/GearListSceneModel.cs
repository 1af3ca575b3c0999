namespace QV;

[Place("GearList")]
public sealed class GearListSceneModel() : TeamPlaceModel(Scene.GearList, TeamSegmentedBar.Gear);
