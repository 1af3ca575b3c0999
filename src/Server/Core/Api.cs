using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using Microsoft.Data.Sqlite;
using QV.Config;
using QV.Protocol;
using QV.Wire;
using Changes = QV.Profile.Player;

namespace QV.Server;

/// <summary>
/// Serves requests one after another, each in one transaction: the changes of a refused request are undone, and a request
/// that is sent again gets the same response.
/// </summary>
internal sealed class Api(Database database, GameContent content, ServerClock clock, ServerOptions options)
{
    /// <summary>Only served if <see cref="ServerOptions.IsDeveloper"/> is set.</summary>
    private const string DeveloperPaths = "debug/";

    /// <summary>The header with the language of the client.</summary>
    private const string Language = "X-VNT-LANG";

    private const string ClientVersion = "Client-Version";

    /// <summary>Bytes of a request without a session, unpacked.</summary>
    private const int LargestOpenRequest = 64 << 10;

    private static readonly Dictionary<string, Handler> Handlers = (
        from type in DerivedTypes.Find(typeof(Api).Assembly, typeof(Handler))
        select (Handler)Activator.CreateInstance(type)!).ToDictionary(handler => handler.Path);

    private static readonly TimeSpan BackupInterval = TimeSpan.FromHours(1);

    /// <summary>How often a step runs if it finds damage each time.</summary>
    private const int MostAttempts = 5;

    private readonly Lock _lock = new();

    /// <summary>The last news of a repair for each player, and when they were sent.</summary>
    private readonly ConcurrentDictionary<string, (Restoration News, long Time)> _news = [];

    /// <summary>The acts without which the current step runs again.</summary>
    private readonly HashSet<(string Owner, string Kind)> _failedActs = [];

    private bool _isClosed;

    /// <summary>Raised after a player has been deleted for good.</summary>
    public event Action<string>? PlayerDeleted;

    /// <summary>Checks path and session before the body is read.</summary>
    /// <param name="limit">The largest body to read.</param>
    /// <returns>The refusal, or null.</returns>
    public Reply? Check(RequestHead head, out int limit)
    {
        limit = LargestOpenRequest;
        if (FindNotice(head) is { } notice) return Refuse(notice);
        if (!options.IsDeveloper && head.Path.StartsWith(DeveloperPaths, StringComparison.Ordinal))
            return Refuse(new Error(ErrorReason.RequestSpecific, "This server wasn't started for developers."));
        if (!Handlers.TryGetValue(head.Path, out var handler))
            return Refuse(new Error(ErrorReason.Unknown, $"there is no {head.Path}"));
        if (handler is not IPlayerHandler) return null;
        limit = options.LargestRequest;
        return RunInTransaction(head, () =>
        {
            if (!ResponseCache.HasDeletedAccount(head, database)) Sessions.PlayerIdOf(head.Token, database, clock.Now);
            return null;
        });
    }

    public Reply Serve(RequestHead head, byte[] body)
    {
        var handler = Handlers[head.Path];
        Record request;
        // Read the body outside of the lock, so that a large one doesn't delay other requests.
        try
        {
            request = handler.Read(new TTinyProtocol(TZlibTransport.Inflate(body, handler is IPlayerHandler ? options.LargestRequest : LargestOpenRequest)));
        }
        catch (TProtocolException error) { return Refuse(new(ErrorReason.Unknown, error.Message)); }
        List<string> deleted = [];
        var reply = RunInTransaction(head, () => Handle(head, handler, request, out deleted))!.Value;
        if (reply.Success)
            foreach (var player in deleted) PlayerDeleted?.Invoke(player);
        return reply;
    }

    /// <summary>Changes a player outside of a request. The client gets the changes with its next response.</summary>
    public T Change<T>(Func<GameState, T> change)
    {
        GameState game;
        T result;
        lock (_lock)
        {
            (game, result) = Run(() =>
            {
                var changed = new GameState(database, content.Current, clock, options) { FailedActs = _failedActs };
                changed.SettleSeasons();
                var outcome = change(changed);
                changed.Save();
                return (changed, outcome);
            });
        }
        foreach (var player in game.Deleted) PlayerDeleted?.Invoke(player);
        return result;
    }

    /// <summary>Closes the database, with a backup if the last one is old enough. The request that is being served ends before.</summary>
    public void Close(TimeSpan backupInterval)
    {
        lock (_lock)
        {
            if (_isClosed) return;
            _isClosed = true;
            try { database.RemoveDeleted(isUrgent: true); }
            // The drive is away. The next start does it.
            catch (SqliteException error) { options.Log(error.Message); }
            database.BackUp(backupInterval);
            database.Dispose();
        }
    }

    public static Reply Refuse(Error error) => new(false, Pack(Stored.Write(error)));

    /// <summary>Returns the error for clients that can't play now, during maintenance or since they are too old. Otherwise null.</summary>
    private Error? FindNotice(RequestHead head)
    {
        if (options.IsInMaintenance) return ServerNotices.Maintenance(Translator(head));
        var rules = content.Current.Rules;
        return Version.TryParse(rules.OldestClient, out var oldest) && Version.TryParse(head.Header(ClientVersion), out var version) && version < oldest
            ? ServerNotices.TooOld(rules.UpdateUrl ?? "", Translator(head)) : null;
    }

    private Func<LocalizedString, string> Translator(RequestHead head) => text => content.Current.Translate(head.Header(Language), text);

    /// <summary>
    /// Runs a step in a transaction. After damage or an error of the drive, the database is opened again and repaired, and the step runs again.
    /// It also does so without an act that has failed.
    /// </summary>
    private T Run<T>(Func<T> step)
    {
        var hasFoundDamage = false;
        _failedActs.Clear();
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                database.Open();
                if (hasFoundDamage || database.IsDamaged) Repair();
                // Before the request, so that a deletion is answered and reaches the reports at once.
                database.RemoveDeleted();
                T result;
                using (var transaction = database.Begin())
                {
                    result = step();
                    transaction.Commit();
                }
                return result;
            }
            catch (FailedActException failed) when (_failedActs.Add(failed.Act))
            {
                options.Log($"{failed.Message}: {failed.InnerException}");
                // Only damage and errors of the drive count as attempts. Otherwise damage wouldn't be repaired after several failures.
                attempt--;
            }
            catch (DamagedRecordException) when (attempt < MostAttempts) { hasFoundDamage = true; }
            catch (Exception error) when (Database.NeedsRecovery(error) && options.Players is not null && attempt < MostAttempts)
            {
                // If a backup replaces the file, it asks all players to sign in again.
                database.Recover(error);
            }
        }
    }

    private void Repair()
    {
        try
        {
            Repair(static (game, repaired) =>
            {
                // The backup can be from before the release.
                BotAccounts.Update(game);
                RepairedLinks.Restore(game, repaired);
            });
        }
        catch (Exception error) when (error is not SqliteException)
        {
            // The records are repaired all the same, since nobody who needs them could play otherwise.
            options.Log($"guilds and friends can't be restored: {error}");
            Repair(static (_, _) => { });
        }
    }

    private void Repair(Action<GameState, List<(string Owner, string Kind, bool IsDropped)>> restoreLinks)
    {
        using var transaction = database.Begin();
        var repaired = database.Repair();
        var game = new GameState(database, content.Current, clock, options);
        restoreLinks(game, repaired);
        game.Save();
        transaction.Commit();
    }

    /// <summary>Runs a step in a transaction, and converts its errors to refusals.</summary>
    private Reply? RunInTransaction(RequestHead head, Func<Reply?> step)
    {
        lock (_lock)
        {
            try
            {
                var reply = Run(step);
                database.BackUp(BackupInterval);
                return reply;
            }
            catch (Refusal refusal) { return Refuse(refusal.Error); }
            catch (Exception error)
            {
                options.Log($"{head.Path}: {error}");
                if (head.IsLocal && Database.FindStorageProblem(error, options.Players) is { } problem) return Refuse(problem.Explain(Translator(head)));
                // The disk may have space again, or the drive be back, when the player retries.
                var canRetry = error is SqliteException or IOException and not TProtocolException;
                return Refuse(new(canRetry ? ErrorReason.Recoverable : ErrorReason.Unknown, $"{head.Path} failed"));
            }
        }
    }

    private Reply Handle(RequestHead head, Handler handler, Record request, out List<string> deleted)
    {
        var game = new GameState(database, content.Current, clock, options)
        {
            IsLocal = head.IsLocal, RequestId = head.RequestId, Client = (head.Header(Language), head.Header(ClientVersion)),
            FailedActs = _failedActs,
        };
        deleted = game.Deleted;
        game.SettleSeasons();
        var changesBefore = database.Changes;
        if (ResponseCache.Find(head, game) is { } repeated)
        {
            // The release may be a newer one than that of the first response, and the client adopts it now.
            _ = repeated.Player?.Profile;
            game.Save();
            return new(true, Pack(repeated.Payload, Stored.Write(repeated.Player?.ChangesSince(head.KnownRevision) ?? new Changes())));
        }

        Record response;
        Player? player = null;
        if (handler is IPlayerHandler playerHandler)
        {
            player = Sessions.PlayerOf(head.Token, game);
            if (Repairs.Has(player)) throw new Refusal(ErrorReason.RenewSessionToken, "the next sign-in tells the player what was repaired");
            response = playerHandler.Handle(request, player);
        }
        else if (handler is ISignIn signIn)
        {
            // The player may have closed the game while the server was busy, and started it again. This sign-in would end the session of the new one.
            if (head.Aborted.IsCancellationRequested) throw new Refusal(ErrorReason.Unknown, "the client has closed the connection");
            (player, response) = signIn.Handle(request, game);
        }
        else response = ((IOpenHandler)handler).Handle(request, game);

        if (options.IsDeveloper && player is not null) FollowDeveloper(head, player.Profile);
        player?.Missions.PayRegions();
        player?.UpdateQuests();
        player?.SendHouseLetter();
        game.Save();
        var payload = Stored.Write(response);
        var changes = (player is null ? null : game.Find(player.Id))?.ChangesSince(handler is ISignIn ? null : head.KnownRevision) ?? new Changes();
        // A request that changed nothing can be repeated safely, so its response isn't stored.
        if (handler is IPlayerHandler and not IQuery && database.Changes != changesBefore) ResponseCache.Add(head, player!, payload);
        if (handler is ISignIn && TakeNews(player!, head) is { } news)
            return Refuse(Tell(news, head)) with { Lost = () => _news[player!.Id] = (news, long.MaxValue) };
        return new(true, Pack(payload, Stored.Write(changes)));
    }

    /// <summary>
    /// Returns what the player has to be told of repairs. The client repeats a sign-in if the response is late, such as during the repair, or lost. Then it
    /// gets the same news.
    /// </summary>
    private Restoration? TakeNews(Player player, RequestHead head)
    {
        var news = Repairs.Take(player) ?? (_news.TryGetValue(player.Id, out var told) && head.Arrival < told.Time ? told.News : null);
        if (news is not null) _news[player.Id] = (news, Stopwatch.GetTimestamp());
        return news;
    }

    private Error Tell(Restoration restoration, RequestHead head) =>
        ServerNotices.Restored(restoration, Translator(head), LanguageCultures.Find(head.Header(Language) ?? "") ?? CultureInfo.InvariantCulture);

    /// <summary>Applies the choices of a developer, which come with each request.</summary>
    private static void FollowDeveloper(RequestHead head, Profile.Player profile)
    {
        if (head.Header("X-VNT-USE-TEST-BUCKETS") is { } buckets)
            profile.TestBuckets = [.. buckets.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];
        if (head.Header("X-VNT-SHARE-DATA") is { } shares && profile.GdprPreferences is { } choice)
            choice.DisableSharingPersonalInfoToThirdParties = shares != "1";
    }

    private static byte[] Pack(params ReadOnlySpan<byte[]> records) => TZlibTransport.Deflate(records is [var only] ? only : [.. records[0], .. records[1]]);
}
