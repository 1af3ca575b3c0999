using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The letters in the inbox, as the server has sorted them.</summary>
internal sealed class InboxMessageRows(SceneObject screen, Action<MessageCell, InboxMessage> onPressed) : InboxRows
{
    private readonly ObjectPool _pool = ObjectPool.Of("inbox/message", screen, initialSize: 3);

    public IReadOnlyList<InboxMessage> Messages { get; private set; } = [];

    public override int Count => Messages.Count;

    /// <summary>Claimed messages, whose rows disappear.</summary>
    public IReadOnlyCollection<InboxMessage> Folding { get; set; } = [];

    /// <summary>The height of the disappearing rows, from 1 to 0.</summary>
    public float FoldedHeight { get; set; } = 1;

    public override void Refresh(AssetLoader loader) => (Messages, Folding) = ([.. ProfileManager.Player?.InboxMessages ?? []], []);

    public override Vector2 SizeOf(int index) => _pool.ReferencedObject.Rect.Size * new Vector2(1, Folding.Contains(Messages[index]) ? FoldedHeight : 1);

    public override SceneObject Make(int index)
    {
        var row = _pool.SpawnObject();
        row.Name = $"Message_{index}";
        var cell = row.Need<MessageCell>();
        cell.OnButtonPressed = onPressed;
        cell.Setup(Messages[index]);
        return row;
    }

    public override void Recycle(SceneObject row) => row.Need<MessageCell>().Destroy();
}
