namespace QV;

/// <typeparam name="T">The type of the elements that draw this kind of card.</typeparam>
public abstract class ItemCard<T> : ItemCard where T : CardElement
{
    private readonly List<T> _elements = [];

    /// <summary>In tree order. Collected on each call, since screens add their own elements.</summary>
    protected List<T> Elements
    {
        get
        {
            _elements.Clear();
            Object.CollectBelow(_elements, inactiveToo: true);
            return _elements;
        }
    }

    public override void ResetForPool()
    {
        base.ResetForPool();
        foreach (var element in Elements) element.Reset();
    }
}
