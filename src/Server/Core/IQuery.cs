namespace QV.Server;

/// <summary>
/// Marks handlers of requests that only look something up. If the response is lost, the request is handled again, so the server
/// keeps no copy, which would have names and profiles of other players.
/// </summary>
internal interface IQuery;
