using Vantorial.Engine;

namespace QV;

/// <typeparam name="T">The elements that draw this kind of card.</typeparam>
public abstract class ItemCard<T> : ItemCard where T : CardElement
{
    private readonly List<T> _elements = [];

    /// <summary>In the order of the tree. Collected anew each time: screens add their own.</summary>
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
