using Vantorial.Engine;

namespace QV;

/// <summary>Filters a list of figures by a search text.</summary>
public sealed class FigureSearch : Component
{
    private readonly SearchIndex<SceneObject> _index = new(1);

    [Set] public required SceneObject Figures { get; set; }

    public void Find(string text)
    {
        var matches = _index.Search(text.ToUpperInvariant());
        foreach (var figure in Figures.Children) figure.Active = string.IsNullOrWhiteSpace(text) || matches.Contains(figure);
    }

    protected override void OnFirstFrame()
    {
        foreach (var figure in Figures.Children) _index.AddObject(figure, figure.NeedBelow<Label>().Text.ToUpperInvariant().Split(' '));
    }
}
