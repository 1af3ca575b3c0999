using System.Globalization;
using Microsoft.Data.Sqlite;
using QV.Protocol;
using QV.Wire;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>What a request says about itself, besides its body.</summary>
internal sealed record Ask(string Path, Func<string, string?> Header, byte[] Body)
{
    public string? Token => Header("Authorization") is { } value && value.StartsWith("Bearer ", StringComparison.Ordinal) ? value["Bearer ".Length..] : null;

    public long? KnownRevision => long.TryParse(Header("X-VNT-PROFILE-REVISION"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var revision) ? revision : null;
}

internal readonly record struct Reply(bool Success, byte[] Body);

/// <summary>
/// Serves requests one after another, each in one transaction: what was answered is kept, what was refused never
/// happened, and who asks again gets the same answer again.
/// </summary>
internal sealed class Api(Database database, GameContent content, ServerClock clock, ServerOptions options)
{
    /// <summary>As long as a session: after that a request gets a new id. Somebody may sleep over the question whether to try again.</summary>
    private static readonly TimeSpan AnswersAreKept = TimeSpan.FromDays(1);

    /// <summary>Then a new session is better: another device may have replaced the one in the answer.</summary>
    private static readonly TimeSpan SignInsAreKept = TimeSpan.FromMinutes(10);

    /// <summary>Only served if <see cref="ServerOptions.IsDeveloper"/> is set.</summary>
    private const string DeveloperPaths = "debug/";

    private static readonly Dictionary<string, Handler> Handlers = (
        from type in typeof(Api).Assembly.GetTypes()
        where type is { IsAbstract: false } && type.IsSubclassOf(typeof(Handler))
        select (Handler)Activator.CreateInstance(type)!).ToDictionary(handler => handler.Path);

    private readonly Lock _lock = new();

    public Reply Serve(Ask ask)
    {
        lock (_lock)
        {
            using var transaction = database.Begin();
            try
            {
                var body = Answer(ask);
                transaction.Commit();
                return new(true, body);
            }
            catch (Refusal refusal) { return Refuse(refusal.Error); }
            catch (TProtocolException error) { return Refuse(new(ErrorReason.Unknown, error.Message)); }
            catch (Exception error)
            {
                options.Log($"{ask.Path}: {error}");
                // A full disk may have room again when the player tries once more.
                return Refuse(new(error is SqliteException ? ErrorReason.Recoverable : ErrorReason.Unknown, $"{ask.Path} failed"));
            }
        }
    }

    /// <summary>Changes a player from outside of any request; the client hears of it with its next answer.</summary>
    public T Change<T>(Func<Realm, T> change)
    {
        lock (_lock)
        {
            using var transaction = database.Begin();
            var realm = new Realm(database, content.Now, clock.Now, options.Log);
            var result = change(realm);
            realm.Save();
            transaction.Commit();
            return result;
        }
    }

    public static Reply Refuse(Error error) => new(false, Pack(error));

    private byte[] Answer(Ask ask)
    {
        var now = clock.Now;
        var (request, seconds) = (ask.Header("RequestID"), new DateTimeOffset(now).ToUnixTimeSeconds());
        if (request is not null && database.Get<byte[]>("SELECT body FROM answers WHERE request = ?1 AND time >= ?2", request, seconds) is { } former) return former;

        if (!Handlers.TryGetValue(ask.Path, out var handler) || (ask.Path.StartsWith(DeveloperPaths, StringComparison.Ordinal) && !options.IsDeveloper)) throw new Refusal(ErrorReason.Unknown, $"there is no {ask.Path}");
        var (realm, untouched) = (new Realm(database, content.Now, now, options.Log), database.Changes);
        var body = handler.Read(new TTinyProtocol(TZlibTransport.Inflate(ask.Body, options.LargestRequest)));
        Record answer;
        Player? player = null;
        if (handler is IPlayerHandler plays)
        {
            player = Sessions.PlayerOf(ask.Token, realm);
            answer = plays.Answer(body, player);
        }
        else if (handler is ISignIn entrance) (player, answer) = entrance.Enter(body, realm);
        else answer = ((IOpenHandler)handler).Answer(body, realm);

        if (options.IsDeveloper && player is not null && ask.Header("X-VNT-USE-TEST-BUCKETS") is { } buckets) player.Profile.TestBuckets = [.. buckets.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];
        realm.Save();
        var packed = Pack(answer, (player is null ? null : realm.Find(player.Id))?.ChangesSince(handler is ISignIn ? null : ask.KnownRevision) ?? new Data());
        // Where nothing has happened, nothing can happen twice.
        if (request is not null && database.Changes != untouched)
        {
            var kept = handler is ISignIn ? SignInsAreKept : AnswersAreKept;
            database.Run("DELETE FROM answers WHERE time < ?1", seconds);
            database.Run("INSERT INTO answers (request, time, body) VALUES (?1, ?2, ?3)", request, seconds + (long)kept.TotalSeconds, packed);
        }
        return packed;
    }

    private static byte[] Pack(params ReadOnlySpan<Record> records)
    {
        using var protocol = new TTinyProtocol();
        foreach (var record in records) record.Write(protocol);
        return TZlibTransport.Deflate(protocol.Written);
    }
}
