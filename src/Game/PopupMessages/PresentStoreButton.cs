using Vantorial.Engine;

namespace QV;

public sealed class PresentStoreButton : PresentPlaceButton
{
    [Set] public string StoreId { get; set; } = "";

    protected override string SceneLocation => $"Store/{StoreId}";
}
