using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Wire;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>
/// A player, as handlers read and change it. Changes are detected automatically: saving compares each member with the stored one,
/// and gives changed members a new revision. Clients get the members that are newer than their revision. They keep those that a response lacks, so
/// a member can't be set back to null: give it an empty value.
/// </summary>
public sealed partial class Player
{
    private const long Everything = -1;

    private const string NotesKind = "notes";
    internal const string CardKind = "card";

    /// <summary>The name of players who still have to choose one. Several can have it.</summary>
    private const string NoName = " ";

    private readonly Dictionary<int, (long Revision, byte[] Value)> _stored = [];
    private byte[] _storedNotes = [];
    private string? _storedName;
    private byte[]? _storedCard;
    private DateTime _lastActivity, _storedActivity;
    private readonly Data _profile = new();
    private long _revision;

    /// <summary>The revision before this request.</summary>
    private long _loadedRevision;

    /// <summary>Whether the profile was not accessed yet, so that there is nothing to compare or save.</summary>
    private bool _isUntouched;

    public string Id { get; }
    public GameState Game { get; }

    public Notes Notes { get; private set; } = new();

    private Player(GameState game, string id) => (Game, Id) = (game, id);

    public string Name
    {
        get => _profile.BasicInfo!.Display;
        set
        {
            _profile.BasicInfo!.Display = value;
            _isUntouched = false;
        }
    }

    /// <summary>Returns a text of the rules in the language in which the player has last played.</summary>
    public string Translate(LocalizedString text) => Game.Content.Translate(Notes.Language, text);

    /// <summary>
    /// Sets the language of letters, and the language and version by which conditions are judged. Call this before anything else, since the first access
    /// to the profile judges some already. Ignores a language that the release lacks.
    /// </summary>
    internal void PlaysWith(string? language, string? version)
    {
        if (language is not null && Game.Content.Speaks(language)) Notes.Language = _profile.Language = language;
        if (Version.TryParse(version, out var known)) _profile.ClientVersion = known;
    }

    internal static Player Create(GameState game, string id, string name)
    {
        var player = new Player(game, id);
        player.Fill(game.Rules.NewPlayer);
        player._profile.BasicInfo = new(id, name, game.Time, 0, 1, "", "", false) { Created = game.Time };
        if (!game.IsBot(id)) player._lastActivity = game.Now;
        return player;
    }

    /// <summary>Fills the profile with copies of these members.</summary>
    internal void Fill(Data members)
    {
        Stored.Read(Stored.Write(members), _profile);
        (_isLinked, _isUntouched) = (false, false);
    }

    /// <summary>Gives the player the state of a new one, without a name. Only the account stays.</summary>
    internal void StartAgain()
    {
        this.LeaveGuild();
        Game.RemoveShared<Agenda>(Id);
        Game.Standings.RemovePlayer(Id);
        Game.Database.Run("DELETE FROM members WHERE player = ?1", Id);
        _stored.Clear();
        Notes = new() { Language = Notes.Language };
        // Clients keep what a response lacks, so lists are emptied.
        foreach (var field in Data.StaticShape.Fields)
            if (_profile.IsSet(field.Member) && _profile[field.Member] is System.Collections.IEnumerable and not string and var items)
                _profile[field.Member] = Activator.CreateInstance(items.GetType());
        Fill(Game.Rules.NewPlayer);
        _profile.BasicInfo = new(Id, NoName, Game.Time, _revision, 1, "", "", false) { Created = Game.Time };
    }

    internal static Player? Load(GameState game, string id)
    {
        var rows = game.Database.All("SELECT name, revision, notes, card, active, members FROM players WHERE id = ?1",
            row => (Name: row.GetString(0), Revision: row.GetInt64(1), Notes: Stored.BytesOf(row[2]), Card: row[3] as byte[],
                Active: DateTime.UnixEpoch.AddSeconds(row.GetInt64(4)), Members: row[5] as long?), id);
        if (rows is not [var found]) return null;
        var player = new Player(game, id)
        {
            _storedName = found.Name, _revision = found.Revision, _loadedRevision = found.Revision, _storedNotes = found.Notes, _storedCard = found.Card,
            _lastActivity = found.Active, _storedActivity = found.Active,
        };
        player.Read(NotesKind, found.Notes, player.Notes);
        player._profile.Language = player.Notes.Language;
        var members = game.Database.All("SELECT member, revision, value FROM members WHERE player = ?1",
            row => (row.GetInt32(0), row.GetInt64(1), Stored.BytesOf(row[2])), id);
        if (members.Count < found.Members) throw new DamagedRecordException($"{id} lacks members of the profile");
        foreach (var (member, revision, value) in members)
        {
            // A record from a backup has no revision yet. It counts as changed, so that saving gives it one, and clients get it.
            if (player.Read($"{member}", value, player._profile)) player._stored[member] = revision == 0 ? (0, []) : (revision, value);
            else if (Data.StaticShape.Fields.FirstOrDefault(field => field.Id == member) is { } field) player._profile[field.Member] = null;
        }
        player._profile.BasicInfo ??= new(id, found.Name, game.Time, 0, 1, "", "", false);
        if (player._profile.GuildBasicInfo?.GuildId == ProfileConstants.NoGuild) player._profile.GuildBasicInfo = null;
        if (player._profile.GuildInfo?.GuildId == ProfileConstants.NoGuild) player._profile.GuildInfo = null;
        // A newer version of the database may have renamed the player.
        player._isUntouched = player.Name == found.Name && player._stored.Values.All(static stored => stored.Revision > 0);
        player._profile.BasicInfo.Display = found.Name;
        return player;
    }

    /// <summary>Skips a member that can't be read, so that the rest of the player loads. The damaged data is kept for support.</summary>
    private bool Read(string member, byte[] stored, Record into)
    {
        try
        {
            Stored.Read(stored, Id, member, into);
            return true;
        }
        catch (TProtocolException error)
        {
            Game.Log($"member {member} of player {Id} can't be read, and is replaced: {error.Message}");
            Game.Database.Run("INSERT OR REPLACE INTO unreadable (player, member, value) VALUES (?1, ?2, ?3)", Id, member, stored);
            return false;
        }
    }

    internal void Save()
    {
        // Players of earlier versions have no card yet.
        if (!_isUntouched || _storedCard is null) _ = Profile;
        // Others may have changed the guild since the profile was linked.
        if (_isLinked) Membership.Refresh(this);
        var changed = _isUntouched ? [] : ChangedMembers().ToList();
        if (changed.Count > 0)
        {
            _profile.BasicInfo!.Revision = ++_revision;
            changed.RemoveAll(member => member.Id == BasicInfoId);
            changed.Add((BasicInfoId, WriteMember(BasicInfoId, nameof(Data.BasicInfo))));
        }
        foreach (var (id, value) in changed)
        {
            _stored[id] = (_revision, value);
            Game.Database.Run("INSERT OR REPLACE INTO members (player, member, revision, value) VALUES (?1, ?2, ?3, ?4)", Id, id, _revision, value);
        }

        SaveRow(changed.Count > 0);
    }

    private void SaveRow(bool isChanged)
    {
        var notes = Stored.Write(Notes, Id, NotesKind);
        var card = _isUntouched ? _storedCard! : Stored.Write(CardOf(DateTimeUTC.Epoc), Id, CardKind);
        if (!isChanged && notes.AsSpan().SequenceEqual(_storedNotes) && card.AsSpan().SequenceEqual(_storedCard) && _storedName == Name
            && _storedActivity == _lastActivity)
            return;
        Game.Database.Run("""
            INSERT INTO players (id, name, revision, notes, key, card, level, active, bot, members) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10)
            ON CONFLICT (id) DO UPDATE SET name = ?2, revision = ?3, notes = ?4, key = ?5, card = ?6, level = ?7, active = ?8, bot = ?9, members = ?10
            """, Id, Name, _revision, notes, Name == NoName ? $"{NoName}{Id}" : DatabaseVersions.KeyOf(Name), card, _profile.Stats?.Level ?? 0,
            _lastActivity.UnixSeconds, Game.IsBot(Id), _stored.Count);
        _storedNotes = notes;
        _storedName = Name;
        _storedCard = card;
        _storedActivity = _lastActivity;
    }

    /// <summary>Returns the members that are newer than the client's revision, or none.</summary>
    /// <param name="known">The client's revision; null if it has no profile yet.</param>
    internal Data ChangesSince(long? known)
    {
        // A newer revision than ours comes from another server, or from before this one went back to a backup.
        var from = known <= _loadedRevision ? known.Value : Everything;
        var changes = new Data();
        foreach (var field in Data.StaticShape.Fields)
            if (_stored.TryGetValue(field.Id, out var stored) && stored.Revision > from) changes[field.Member] = ValueOf(field.Member);
        return changes;
    }

    private static int BasicInfoId { get; } = Data.StaticShape.Fields.Single(field => field.Member == nameof(Data.BasicInfo)).Id;

    private IEnumerable<(int Id, byte[] Value)> ChangedMembers()
    {
        foreach (var field in Data.StaticShape.Fields)
        {
            var isNull = !_profile.IsSet(field.Member);
            if (isNull && !_stored.ContainsKey(field.Id)) continue;
            if (isNull && !NoGuild.IsSet(field.Member))
            {
                // Servers for developers, such as those of tests, report the mistake. Others leave the member unchanged.
                if (Game.IsDeveloper) throw new InvalidOperationException($"{field.Member} was set to null, which means unchanged: set an empty value instead");
                continue;
            }
            var value = WriteMember(field.Id, field.Member);
            if (!_stored.TryGetValue(field.Id, out var stored) || !value.AsSpan().SequenceEqual(stored.Value)) yield return (field.Id, value);
        }
    }

    private byte[] WriteMember(int id, string member) =>
        Stored.Write(new Data { [member] = ValueOf(member) }, Id, id.ToString(CultureInfo.InvariantCulture));

    private object? ValueOf(string member) => _profile[member] ?? NoGuild[member];

    /// <summary>The empty values of the guild fields. They are sent after a player has left a guild, since a missing field means "unchanged".</summary>
    private static readonly Data NoGuild = new()
    {
        GuildBasicInfo = new(ProfileConstants.NoGuild, DateTimeUTC.Epoc, "", "", GuildMemberType.Member1, "", ""),
        GuildInfo = new(ProfileConstants.NoGuild, DateTimeUTC.Epoc, "", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []),
    };
}
