using QV.Config;
using QV.Profile;
using QV.Wire;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>
/// A player as handlers change it. Nobody has to say what was changed: saving compares each member with what is stored,
/// and marks those that differ with a new revision. Clients are sent what is newer than the revision that they know.
/// </summary>
public sealed partial class Player
{
    private const long Everything = -1;

    private readonly Dictionary<int, (long Revision, byte[] Value)> _stored = [];
    private byte[] _storedNotes = [];
    private string? _storedName;
    private long _revision;

    public string Id { get; }
    public Realm Realm { get; }

    /// <summary>What the client gets to see, all of it.</summary>
    public Data Profile { get; } = new();

    public Notes Notes { get; } = new();

    private Player(Realm realm, string id) => (Realm, Id) = (realm, id);

    public string Name
    {
        get => Profile.BasicInfo!.Display;
        set => Profile.BasicInfo!.Display = value;
    }

    internal static Player Create(Realm realm, string id, string name)
    {
        var player = new Player(realm, id);
        player.Fill(realm.Rules.NewPlayer);
        player.Profile.BasicInfo = new(id, name, realm.Time, 0, 1, "", "", false) { Created = realm.Time };
        // Empty from the start, so that a mere look at them later is no change.
        _ = (player.Currencies, player.Heroes, player.Friends, player.FriendRequests, player.InboxMessages, player.Quests, player.AllyMissions, player.CampaignClaims, player.Gifts);
        return player;
    }

    /// <summary>A player whose members are given; later changes don't reach whom they come from.</summary>
    internal void Fill(Data members) => Read(Write(members), Profile);

    internal static Player? Load(Realm realm, string id)
    {
        var rows = realm.Database.All("SELECT name, revision, notes FROM players WHERE id = ?1",
            row => (Name: row.GetString(0), Revision: row.GetInt64(1), Notes: (byte[])row[2]), id);
        if (rows is not [var found]) return null;
        var player = new Player(realm, id) { _storedName = found.Name, _revision = found.Revision, _storedNotes = found.Notes };
        Read(found.Notes, player.Notes);
        foreach (var (member, revision, value) in realm.Database.All("SELECT member, revision, value FROM members WHERE player = ?1",
                     row => (row.GetInt32(0), row.GetInt64(1), (byte[])row[2]), id))
        {
            player._stored[member] = (revision, value);
            Read(value, player.Profile);
        }
        return player;
    }

    internal void Save()
    {
        var changed = ChangedMembers().ToList();
        if (changed.Count > 0)
        {
            Profile.BasicInfo!.Revision = ++_revision;
            changed.RemoveAll(member => member.Id == BasicInfoId);
            changed.Add((BasicInfoId, Write(Only(nameof(Data.BasicInfo)))));
        }
        foreach (var (id, value) in changed)
        {
            _stored[id] = (_revision, value);
            Realm.Database.Run("INSERT OR REPLACE INTO members (player, member, revision, value) VALUES (?1, ?2, ?3, ?4)", Id, id, _revision, value);
        }

        var notes = Write(Notes);
        if (changed.Count == 0 && notes.AsSpan().SequenceEqual(_storedNotes) && _storedName == Name) return;
        Realm.Database.Run("""
            INSERT INTO players (id, name, revision, notes) VALUES (?1, ?2, ?3, ?4)
            ON CONFLICT (id) DO UPDATE SET name = ?2, revision = ?3, notes = ?4
            """, Id, Name, _revision, notes);
        (_storedNotes, _storedName) = (notes, Name);
    }

    /// <summary>The members that are newer than what the client knows: none when nothing has changed.</summary>
    /// <param name="known">Null for clients that know nothing.</param>
    internal Data ChangesSince(long? known)
    {
        // A client that claims to know the future comes from another server.
        var from = known <= _revision ? known.Value : Everything;
        var changes = new Data();
        foreach (var field in Data.StaticShape.Fields)
            if (_stored.TryGetValue(field.Id, out var stored) && stored.Revision > from) changes[field.Member] = Profile[field.Member];
        return changes;
    }

    private static int BasicInfoId { get; } = Data.StaticShape.Fields.Single(field => field.Member == nameof(Data.BasicInfo)).Id;

    private IEnumerable<(int Id, byte[] Value)> ChangedMembers()
    {
        foreach (var field in Data.StaticShape.Fields)
        {
            if (!Profile.IsSet(field.Member)) continue;
            var value = Write(Only(field.Member));
            if (!_stored.TryGetValue(field.Id, out var stored) || !value.AsSpan().SequenceEqual(stored.Value)) yield return (field.Id, value);
        }
    }

    private Data Only(string member) => new() { [member] = Profile[member] };

    private static byte[] Write(Record record)
    {
        var protocol = new TTinyProtocol();
        record.Write(protocol);
        return protocol.Written.ToArray();
    }

    private static void Read(byte[] bytes, Record into) => into.Read(new TTinyProtocol(bytes));
}
