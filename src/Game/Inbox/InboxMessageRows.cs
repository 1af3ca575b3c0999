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

    public override void Refresh(AssetLoader loader) => Messages = [.. ProfileManager.Player?.InboxMessages ?? []];

    public override Vector2 SizeOf(int index) => _pool.ReferencedObject!.Rect.Size;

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
