using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the rows of a chat. Each kind of message has a template with room for one line, and longer texts make the row higher.</summary>
/// <param name="store">The parent of rows that are out of view.</param>
internal sealed class ChatRows(SceneObject store)
{
    private readonly Dictionary<string, ObjectPool> _pools = [];

    /// <summary>By how much each message exceeds its template's height, by its GUID. Measured once.</summary>
    private readonly Dictionary<string, float> _extraHeights = [];

    /// <summary>Returns a row without a message, such as the one of an empty chat.</summary>
    public SceneObject Make(string template) => PoolFor(template).SpawnObject();

    public GuildChatMessageView Make(string template, GuildChatMessage message, bool isPending, AssetLoader loader)
    {
        var view = Make(template).Need<GuildChatMessageView>();
        view.Setup(message, loader, []);
        view.ShowPending(isPending);
        return view;
    }

    /// <summary>Returns the height of a row without a message.</summary>
    public float HeightOf(string template) => PoolFor(template).ReferencedObject.Rect.Height;

    public float HeightOf(string template, GuildChatMessage message)
    {
        if (!_extraHeights.TryGetValue(message.ClientGuid, out var extra))
            _extraHeights[message.ClientGuid] = extra =
                PoolFor(template).ReferencedObject.NeedBelow<GuildChatMessageSizingText>(inactiveToo: true).ExtraHeight(message.Message);
        return HeightOf(template) + extra;
    }

    public void Destroy()
    {
        foreach (var pool in _pools.Values) pool.Destroy();
    }

    private ObjectPool PoolFor(string template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = ObjectPool.Of(template, store);
        return pool;
    }
}
