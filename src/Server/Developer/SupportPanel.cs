using System.Globalization;
using System.Net;

namespace QV.Server;

/// <summary>
/// The page on which support finds the player of a device, by the code that the game shows there: "#/users/CODE" links to
/// the player's line.
/// </summary>
internal static class SupportPanel
{
    private const string Head = """
        <!doctype html><title>Players</title>
        <style>body { font: 15px sans-serif; margin: 2em } td, th { padding: .3em 1em; text-align: left } tr:target { background: #ffe08a }</style>
        """;

    public const string Closed = $"{Head}<p>Players are shown only by a server that was started with --developer.";

    public static string Write(GameState game)
    {
        var devices = game.Database.All("SELECT code, player FROM codes JOIN devices ON devices.token = codes.device",
            row => (Code: row.GetString(0), Player: row.GetString(1)));
        var lines =
            from device in devices
            let player = game.Find(device.Player)?.Profile.BasicInfo
            where player is not null
            orderby player.LastActivity descending
            select $"<tr id=\"/users/{device.Code}\">{Cell(device.Code)}{Cell(player.Display)}{Cell(player.GamerId)}"
                + $"{Cell(player.LastActivity.ToDateTime().ToString("u", CultureInfo.InvariantCulture))}";
        return $"{Head}<table><tr><th>Device<th>Name<th>Player<th>Last seen{string.Concat(lines)}</table>";
    }

    private static string Cell(string text) => $"<td>{WebUtility.HtmlEncode(text)}";
}
