using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A chat in the gallery with automatic replies. The height of the rows depends on their texts.</summary>
public sealed class ChatGallery : Component, ITableDataSource
{
    private const float Gap = 8;

    private static readonly string[] Answers = ["👍", "The moth. Again.", "Did you look under the stage? 🔦👀", "I will bring the lantern 🌙✨", "❤️"];

    private readonly List<Message> _messages =
    [
        new("Hazel Thornbury", "Who lit the ninth lantern? 🔥"),
        new(null, "Not me, I was asleep 😴😴"),
        new("Captain Mallow", "Somebody has cut a piece out of the moon, and out of my breakfast 🍪. I want both back before the curtain rises!"),
        new(null, "Look: a 👍🏽 is one letter, whatever its colour."),
        new("Pip Moonmoth", "🦋"),
    ];

    private readonly Dictionary<bool, ObjectPool> _rows = [];
    private readonly Dictionary<bool, SceneObject> _measures = [];

    [Set] public required TableRect Table { get; set; }
    [Set] public required InputField Field { get; set; }

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _messages.Count;

    public Vector2 SizeForItem(TableRect tableRect, int section, int index)
    {
        var message = _messages[index];
        var row = _measures[message.IsMine];
        Fill(row, message);
        var bubble = row.Children[0].Rect;
        World.Layout.Rebuild(bubble);
        return new(Table.Rect.Width, bubble.Height + Gap);
    }

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _rows[_messages[index].IsMine].SpawnObject();
        Fill(row, _messages[index]);
        return row;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows[_messages[index].IsMine].PoolObject(obj);

    public void Send()
    {
        if (string.IsNullOrWhiteSpace(Field.Text)) return;
        Add(new(null, Field.Text));
        Add(new("Hazel Thornbury", Answers[World.Random.Next(Answers.Length)]));
        Field.Text = "";
    }

    protected override void OnFirstFrame()
    {
        foreach (var isOwn in new[] { false, true })
        {
            var template = isOwn ? "gallery/chatMineRow" : "gallery/chatOthersRow";
            _rows[isOwn] = ObjectPool.Of(template, Table.Object);
            _measures[isOwn] = Table.Object.Make(template);
            _measures[isOwn].Active = false;
        }
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        Table.VerticalNormalizedPosition = 0;
        Field.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) Send();
        });
    }

    private void Add(Message message)
    {
        // The rows have to be returned before the list changes, since they are identified by their index.
        Table.RecycleChildren(recycleAll: true);
        _messages.Add(message);
        Table.ReloadDataAndUI();
        Table.ScrollTarget = 0;
    }

    private static void Fill(SceneObject row, Message message)
    {
        row.Find("text")!.Need<Label>().Text = message.Text;
        if (row.Find("name") is { } name) name.Need<Label>().Text = message.Name ?? "";
    }

    private sealed record Message(string? Name, string Text)
    {
        public bool IsMine => Name is null;
    }
}
