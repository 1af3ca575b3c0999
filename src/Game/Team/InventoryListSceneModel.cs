namespace QV;

[Place("InventoryList")]
public sealed class InventoryListSceneModel() : TeamPlaceModel(Scene.InventoryList, TeamSegmentedBar.Inventory);
