namespace QV;

[Place("HeroBook")]
public sealed class HeroBookSceneModel() : TeamPlaceModel(Scene.HeroBook, TeamSegmentedBar.HeroBook);
