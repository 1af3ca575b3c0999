using Vantorial.Engine;

namespace QV;

/// <summary>Filters a list of figures by a search text.</summary>
public sealed class Casting : Component
{
    private readonly SearchIndex<SceneObject> _people = new(1);

    [Set] public required SceneObject Company { get; set; }

    public void Find(string letters)
    {
        var found = _people.Search(letters.ToUpperInvariant());
        foreach (var person in Company.Children) person.Active = string.IsNullOrWhiteSpace(letters) || found.Contains(person);
    }

    protected override void OnFirstFrame()
    {
        foreach (var person in Company.Children) _people.AddObject(person, person.GetBelow<Label>()!.Text.ToUpperInvariant().Split(' '));
    }
}
