using System.Globalization;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using QV.Config;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>
/// The game's server: requests below /api/, configuration files below /config/, and a small page that tells whether
/// the network works. <see cref="Start"/> returns when it listens.
/// </summary>
public sealed class GameServer : IDisposable
{
    private const string Requests = "/api/", Files = "/config/", Ping = "/ping.html", Developer = "/developer/";
    private const string Support = "/customerservice/", Events = "/events/", Pages = "/pages/";
    private const string Tiny = "application/x-thrift-tiny";

    /// <summary>Shutting down makes a backup if the last one is older than this.</summary>
    private static readonly TimeSpan LastBackupInterval = TimeSpan.FromMinutes(5);

    private readonly WebApplication _web;
    private readonly GameContent _content;
    private readonly Api _api;
    private readonly ReportStore _reports;
    private readonly ServerOptions _options;

    /// <summary>The server's base address, with a trailing slash.</summary>
    public Uri Address { get; private set; } = null!;

    /// <summary>The link that new installations open at their first launch, if the maker's SDK is on.</summary>
    internal string InstallationLink { set => _reports.Link = value; }

    public Faults Faults { get; } = new();
    public ServerClock Clock => _options.Clock;

    /// <summary>Reads the texts of the release beside the program, for messages while no server runs.</summary>
    /// <returns>Translates into the language.</returns>
    public static Func<LocalizedString, string> ReadTexts(string language)
    {
        var release = ReadRelease();
        return text => release.Translate(language, text);
    }

    /// <summary>Reads all texts of this release, for the client.</summary>
    public static LocalizationData? ReadLocalization(string language) => ReadRelease().ReadLocalization(language);

    private static ContentRelease ReadRelease() => new GameContent(new ServerOptions().Content, new(), static _ => { }).Current;

    /// <exception cref="StorageException">The players can't be saved.</exception>
    public static GameServer Start(ServerOptions options)
    {
        try
        {
            var server = new GameServer(options);
            try { server.Listen(); }
            catch
            {
                server.Dispose();
                throw;
            }
            return server;
        }
        catch (Exception error) when (Database.FindStorageProblem(error, options.Players) is { } problem) { throw problem; }
    }

    private GameServer(ServerOptions options)
    {
        _options = options;
        // In parallel, since players wait for the server of their own game.
        var content = Task.Run(() => new GameContent(options.Content, Clock, options.Log));
        var web = Task.Run(() => Build(options));
        Database? database = null;
        try
        {
            database = new(options.Players, options.Log, options.Stopping);
            _content = content.GetAwaiter().GetResult();
        }
        catch
        {
            ((IDisposable)web.GetAwaiter().GetResult()).Dispose();
            database?.Dispose();
            throw;
        }
        _web = web.GetAwaiter().GetResult();
        _api = new(database, _content, Clock, options);
        _reports = new(options.Players, Clock, options.Log);
        _api.PlayerDeleted += _reports.Forget;
        _web.Run(Serve);
    }

    private static WebApplication Build(ServerOptions options)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = options.LargestRequest;
            kestrel.Listen(options.Address, options.Port);
        });
        builder.Services.AddSingleton<IHostLifetime, EmbeddedLifetime>();
        return builder.Build();
    }

    /// <summary>Changes players outside of a request. Clients get the changes with their next response.</summary>
    public void Change(Action<GameState> change) => _api.Change(game =>
    {
        change(game);
        return true;
    });

    public T Query<T>(Func<GameState, T> query) => _api.Change(query);

    public void Dispose()
    {
        Faults.Clear();
        using (var now = new CancellationTokenSource(TimeSpan.Zero)) _web.StopAsync(now.Token).GetAwaiter().GetResult();
        ((IDisposable)_web).Dispose();
        _api.Close(LastBackupInterval);
        _reports.Dispose();
    }

    private void Listen()
    {
        Task.WhenAll(Task.Run(() => Change(BotAccounts.Update)), _web.StartAsync()).GetAwaiter().GetResult();
        Address = new Uri(_web.Urls.First() + "/");
    }

    private Task Serve(HttpContext context)
    {
        // Only browsers send an Origin header. Web pages must not call this server.
        if (context.Request.Headers.ContainsKey("Origin")) return NotFound(context);
        var path = context.Request.Path.Value ?? "";
        if (path.StartsWith(Requests, StringComparison.Ordinal) && HttpMethods.IsPost(context.Request.Method))
            return ServeApi(context, path[Requests.Length..]);
        if (SdkPaths.Has(path)) return ServeSdk(context, path);
        if (ReportPaths.Has(path) && HttpMethods.IsPost(context.Request.Method)) return ServeReport(context, path);
        if (new[] { Developer, Support, Events }.Any(page => path.StartsWith(page, StringComparison.Ordinal)) && !IsOwnName(context.Request.Host.Host))
            return NotFound(context);
        if (path.StartsWith(Developer, StringComparison.Ordinal) && _options.IsDeveloper) return DeveloperPages.Serve(this, context, path[Developer.Length..]);
        if (!HttpMethods.IsGet(context.Request.Method)) return NotFound(context);
        if (path.StartsWith(Files, StringComparison.Ordinal) && _content.Find(path[Files.Length..]) is { } file) return ServeFile(context, path, file);
        if (path == Support)
            return Send(context, path, Encoding.UTF8.GetBytes(_options.IsDeveloper ? Query(SupportPanel.Write) : SupportPanel.Closed),
                "text/html; charset=utf-8");
        if (path == Events && _options.IsDeveloper)
            return Send(context, path, Encoding.UTF8.GetBytes(EventsPage.Write(_reports, context.Request.Query)), "text/html; charset=utf-8");
        if (path.StartsWith(Pages, StringComparison.Ordinal) && HousePages.Write(path[Pages.Length..], context.Request.Query) is { } page)
            return Send(context, path, Encoding.UTF8.GetBytes(page), "text/html; charset=utf-8");
        return path == Ping ? Send(context, path, "<!doctype html><title>ping</title>ok"u8.ToArray(), "text/html") : NotFound(context);
    }

    private async Task ServeApi(HttpContext context, string path)
    {
        var headers = context.Request.Headers;
        string? Header(string name) => headers.TryGetValue(name, out var value) ? value.ToString() : null;
        if (_options.IsDeveloper && long.TryParse(Header("X-VNT-TIME-TRAVEL"), CultureInfo.InvariantCulture, out var time))
            Clock.Travel(DateTimeOffset.FromUnixTimeMilliseconds(time));
        var head = new RequestHead(path, Header, IsLocal(context)) { Aborted = context.RequestAborted };
        var refusal = _api.Check(head, out var limit);
        using var body = new MemoryStream();
        if (refusal is null)
        {
            context.Features.Get<IHttpMaxRequestBodySizeFeature>()!.MaxRequestBodySize = limit;
            await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        }
        var fault = Faults.TakeFor(path);
        if (await IsStopped(context, fault)) return;
        if (_options.Simulation.Latency > TimeSpan.Zero && path != Protocol_DebugConstants.SetSimulatedLatencyUrl)
            await Task.Delay(_options.Simulation.Latency, context.RequestAborted);

        _content.Refresh(() => Change(BotAccounts.Update));
        var reply = fault is { Kind: FaultKind.Error, Error: { } error } ? Api.Refuse(error) : refusal ?? _api.Serve(head, body.ToArray());
        if (reply.Success) AddHeaders(context, Header("X-VNT-LANG"));
        try { await Send(context, fault, reply.Body, Tiny); }
        catch
        {
            reply.Lost?.Invoke();
            throw;
        }
    }

    private async Task ServeReport(HttpContext context, string path)
    {
        var fault = Faults.TakeFor(path, isReport: true);
        if (await IsStopped(context, fault)) return;
        var answer = fault is { Kind: FaultKind.Answer } ? fault.Answer : await ReportPaths.Serve(this, _reports, context, path);
        if (fault is { Kind: FaultKind.Answer }) context.Response.StatusCode = fault.Status;
        await Send(context, fault, Encoding.UTF8.GetBytes(answer), "text/plain");
    }

    private async Task ServeSdk(HttpContext context, string path)
    {
        var fault = Faults.TakeFor(path, isReport: true);
        if (await IsStopped(context, fault)) return;
        context.Response.Headers["X-TALLIX-CURRENT-TIME"] = Clock.Now.UnixMilliseconds.ToString(CultureInfo.InvariantCulture);
        var (status, answer) = fault is { Kind: FaultKind.Answer } ? (fault.Status, fault.Answer)
            : await SdkPaths.Serve(this, _reports, _options.SdkToken, context, path);
        context.Response.StatusCode = status;
        await Send(context, fault, Encoding.UTF8.GetBytes(answer), "application/json");
    }

    private bool IsOwnName(string host) =>
        IPAddress.TryParse(host.Trim('[', ']'), out _) || _options.HostNames.Append("localhost").Contains(host, StringComparer.OrdinalIgnoreCase);

    private void AddHeaders(HttpContext context, string? language)
    {
        var (headers, content) = (context.Response.Headers, _content.Current);
        headers["X-VNT-SUCCESS"] = "1";
        headers["X-VNT-CURRENT-TIME"] = Clock.Now.UnixMilliseconds.ToString(CultureInfo.InvariantCulture);
        headers["X-VNT-CURRENT-CONFIG-URL"] = $"{Scheme(context)}://{context.Request.Host}{Files}{content.FileFor(language)}";
        headers["X-VNT-CURRENT-CONFIG-VERSION"] = content.Version.ToString(CultureInfo.InvariantCulture);
        if (Clock.Shift != TimeSpan.Zero) headers["X-VNT-GLOBAL-TIME-TRAVEL"] = "1";
    }

    /// <summary>A proxy in front of the server may speak HTTPS with the game, and HTTP with the server.</summary>
    private static string Scheme(HttpContext context) =>
        context.Request.Headers["X-Forwarded-Proto"].ToString().Split(',')[0].Trim().Equals(Uri.UriSchemeHttps, StringComparison.OrdinalIgnoreCase)
            ? Uri.UriSchemeHttps
            : context.Request.Scheme;

    /// <summary>Whether the request comes from this machine. Forwarded requests don't count, even if the proxy runs here.</summary>
    private static bool IsLocal(HttpContext context) => context.Connection.RemoteIpAddress is { } sender && IPAddress.IsLoopback(sender)
        && !context.Request.Headers.Keys.Any(name => name.StartsWith("X-Forwarded-", StringComparison.OrdinalIgnoreCase) || name is "Forwarded" or "Via");

    private async Task ServeFile(HttpContext context, string path, string file)
    {
        // A newer release may have replaced it.
        if (File.Exists(file)) await Send(context, path, await File.ReadAllBytesAsync(file, context.RequestAborted), "application/octet-stream");
        else await NotFound(context);
    }

    private async Task Send(HttpContext context, string path, byte[] body, string type)
    {
        var fault = Faults.TakeFor(path);
        if (!await IsStopped(context, fault)) await Send(context, fault, body, type);
    }

    /// <summary>Applies a fault to the request. Returns whether the request is over without having been handled.</summary>
    private async Task<bool> IsStopped(HttpContext context, Fault? fault)
    {
        switch (fault?.Kind)
        {
            case FaultKind.Unavailable:
                context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
                return true;
            case FaultKind.Break:
                context.Abort();
                return true;
            case FaultKind.Stall:
                await Faults.Stall(fault, context.RequestAborted);
                return false;
            default: return false;
        }
    }

    private async Task Send(HttpContext context, Fault? fault, byte[] body, string type)
    {
        if (fault?.Kind == FaultKind.LoseResponse)
        {
            context.Abort();
            throw new OperationCanceledException();
        }
        // Changes every byte, since a record with only a few wrong bytes may still be readable.
        if (fault?.Kind == FaultKind.CorruptResponse) body = [.. body.Select(static value => (byte)~value)];
        context.Response.ContentType = type;
        context.Response.ContentLength = body.Length;
        if (fault?.Kind is FaultKind.TruncateResponse or FaultKind.StallHalfway)
        {
            var half = body.Length / 2;
            await context.Response.Body.WriteAsync(body.AsMemory(0, half), context.RequestAborted);
            await context.Response.Body.FlushAsync(context.RequestAborted);
            if (fault.Kind == FaultKind.TruncateResponse)
            {
                context.Abort();
                throw new OperationCanceledException();
            }
            await Faults.Stall(fault, context.RequestAborted);
            body = body[half..];
        }
        await context.Response.Body.WriteAsync(body, context.RequestAborted);
    }

    private static Task NotFound(HttpContext context)
    {
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    /// <summary>Leaves signal handling to the host process.</summary>
    private sealed class EmbeddedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
