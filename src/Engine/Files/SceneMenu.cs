using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Lists the scenes of a folder as buttons. A tap opens a scene in place of the menu; the back key returns.</summary>
[ShippedOnly]
public sealed class SceneMenu : Component, IUpdate
{
    private Scene? _open;
    private Vector3 _corner;

    /// <summary>A folder below content/.</summary>
    [Set] public required string Folder { get; set; }

    /// <summary>Leaves out scenes whose names begin with this: they only work as parts of others.</summary>
    [Set] public string? Except { get; set; }

    /// <summary>The template of a row, with a button and a label.</summary>
    [Set] public required string Row { get; set; }

    [Set] public required SceneObject List { get; set; }

    /// <summary>Visible while no scene is open.</summary>
    [Set] public required SceneObject Menu { get; set; }

    /// <summary>The back button, visible while a scene is open. It moves to the scene's "wayBack" object, if there is one.</summary>
    [Set] public required SceneObject WayBack { get; set; }

    public void Open(string scene)
    {
        _open = World.Load(scene);
        WayBack.Transform.Position = _open.Root.Find("wayBack")?.Transform.Position ?? _corner;
        Show(menu: false);
    }

    public void Close()
    {
        _open?.Unload();
        _open = null;
        Show(menu: true);
    }

    public void Update()
    {
        if (_open is not null && World.Keyboard.BackReleased) Close();
    }

    protected override void OnCreated()
    {
        foreach (var name in World.Service<SceneFiles>().Names(Folder))
        {
            if (name == Object.Scene.Name || (Except is not null && name.StartsWith(Except, StringComparison.Ordinal))) continue;
            var row = List.Make(Row);
            row.NeedBelow<Label>(inactiveToo: true).Text = InWords(name);
            row.NeedBelow<Button>(inactiveToo: true).OnClick.Add(() => Open(name));
        }
        _corner = WayBack.Transform.Position;
        Show(menu: true);
    }

    /// <summary>Converts "LivingCards" to "Living cards".</summary>
    private static string InWords(string name) =>
        string.Concat(name.Select((letter, at) => at > 0 && char.IsUpper(letter) ? $" {char.ToLowerInvariant(letter)}" : $"{letter}"));

    private void Show(bool menu) => (Menu.Active, WayBack.Active) = (menu, !menu);
}
