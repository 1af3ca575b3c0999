using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The invitations to guilds in the inbox.</summary>
internal sealed class GuildInviteRows(SceneObject screen, Action<GuildInviteCell, InboxGuildInvite> onPressed) : InboxRows
{
    private readonly ObjectPool _pool = ObjectPool.Of("guilds/inviteCell", screen);

    private List<InboxGuildInvite> _invites = [];

    public override int Count => _invites.Count;

    public override void Refresh(AssetLoader loader) => _invites = [.. ProfileManager.Player?.InboxGuildInvites ?? []];

    public override Vector2 SizeOf(int index) => _pool.ReferencedObject.Rect.Size;

    public override SceneObject Make(int index)
    {
        var row = _pool.SpawnObject();
        row.Name = $"GuildInvite_{index}";
        var cell = row.Need<GuildInviteCell>();
        cell.OnButtonPressed = onPressed;
        cell.Setup(_invites[index]);
        return row;
    }

    public override void Recycle(SceneObject row) => row.Need<GuildInviteCell>().Destroy();
}
