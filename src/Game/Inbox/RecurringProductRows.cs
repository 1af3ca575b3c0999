using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The passes of the player, which pay in instalments.</summary>
internal sealed class RecurringProductRows(SceneObject screen, Action<RecurringProductWidget, RecurringProduct> onPressed) : InboxRows
{
    private readonly ObjectPool _pool = ObjectPool.Of("store/recurringProduct", screen);

    private List<RecurringProduct> _products = [];

    public override int Count => _products.Count;

    public override void Refresh(AssetLoader loader) => _products = RecurringProductUtil.GetPurchasedRecurringProducts();

    public override Vector2 SizeOf(int index) => _pool.ReferencedObject.Rect.Size;

    public override SceneObject Make(int index)
    {
        var row = _pool.SpawnObject();
        row.Name = $"Recurring_{index}";
        var widget = row.Need<RecurringProductWidget>();
        widget.OnButtonPressed += onPressed;
        widget.Setup(_products[index]);
        return row;
    }

    public override void Recycle(SceneObject row)
    {
        row.Need<RecurringProductWidget>().OnButtonPressed -= onPressed;
        _pool.PoolObject(row);
    }
}
