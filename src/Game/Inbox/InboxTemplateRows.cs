using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Rows whose look is configured. Each record has one object, which is kept until the record disappears.</summary>
/// <param name="name">The name of the rows in the history of presses.</param>
/// <param name="choose">Returns the records to show now.</param>
/// <param name="templateOf">Returns the record's id and template.</param>
/// <param name="setup">Fills a row.</param>
internal sealed class InboxTemplateRows<T>(
    SceneObject screen, string name, Func<IEnumerable<T>> choose, Func<T, InboxTemplate> templateOf, Action<SceneObject, T, AssetLoader> setup) : InboxRows
    where T : class
{
    private readonly SceneObject _home = new("Inbox rows", screen, layout: true) { Active = false };
    private readonly Dictionary<string, (string Asset, SceneObject Row)> _rows = [];
    private List<T> _next = [], _records = [];
    private AssetLoader _loader = null!;

    public override int Count => _records.Count;

    public override void Request(AssetLoader loader)
    {
        _next = [.. choose()];
        foreach (var record in _next)
        {
            var template = templateOf(record);
            loader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets.Need(template.AssetId));
            TemplateUtilities.PrefetchAssets(loader, template.Prefetch);
        }
    }

    public override void Refresh(AssetLoader loader)
    {
        (_records, _loader) = (_next, loader);
        var current = _records.Select(templateOf).ToDictionary(static template => template.Id);
        foreach (var (id, row) in _rows.ToArray())
        {
            if (current.TryGetValue(id, out var template) && template.AssetId == row.Asset) continue;
            row.Row.Destroy();
            _rows.Remove(id);
        }
        foreach (var record in _records)
        {
            var template = templateOf(record);
            if (!_rows.ContainsKey(template.Id)) _rows[template.Id] = (template.AssetId, loader.NeedAsset<ObjectTemplate>(template.AssetId).Make(_home));
            // The list asks for the height before it shows the row, and the text may have changed.
            var row = _rows[template.Id].Row;
            setup(row, record, loader);
            row.World.Layout.Rebuild(row.Rect);
        }
    }

    public override Vector2 SizeOf(int index) => RowOf(index).Rect.Size;

    public override SceneObject Make(int index)
    {
        var row = RowOf(index);
        row.Name = $"{name}_{index}";
        row.Active = true;
        setup(row, _records[index], _loader);
        return row;
    }

    public override void Recycle(SceneObject row) => row.SetParent(_home);

    private SceneObject RowOf(int index) => _rows[templateOf(_records[index]).Id].Row;
}
