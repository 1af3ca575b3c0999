/*
 * Forwards the scroll content's requests to a shared data source, passing its own object and tag
 * so that the source can tell the lists apart.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Scroll content for screens with several lists, which are distinguished by tags.</summary>
public sealed class HorizontalScrollContent : ScrollContent
{
    [Set] public int ContentTag { get; set; }

    public ITagDataSource? DataSource { get; set; }

    /// <summary>
    /// Without a source, or with a tag it doesn't support, the list is empty. Make relies on this,
    /// as it needs a source.
    /// </summary>
    protected override int Count => DataSource is { } source && source.DoesSupportTag(Object, ContentTag) ? source.NumberOfItems(Object, ContentTag) : 0;

    protected override (SceneObject Item, Vector2 Size) Make(int index) =>
        (DataSource!.Item(Object, ContentTag, index), DataSource.SizeForItem(Object, ContentTag, index));

    protected override bool Recycle(int index, SceneObject obj)
    {
        DataSource?.RecycleItem(Object, ContentTag, index, obj);
        return DataSource is not null;
    }
}
