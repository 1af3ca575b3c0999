using QV.Profile;

namespace QV;

/// <summary>The messages of a chat: those confirmed by the server, followed by the player's own that are still being sent.</summary>
public sealed class GuildChatList(IEnumerable<GuildChatMessage> messages)
{
    private readonly List<GuildChatMessage> _messages = [.. messages];
    private readonly OrderedDictionary<string, GuildChatMessage> _pendingMessages = [];

    public int Count => _messages.Count + _pendingMessages.Count;

    public GuildChatMessage GetAtIndex(int index) => index < _messages.Count ? _messages[index] : _pendingMessages.GetAt(index - _messages.Count).Value;

    public List<GuildChatMessage> ToList() => [.. _messages, .. _pendingMessages.Values];

    public bool IsPending(GuildChatMessage message) => _pendingMessages.GetValueOrDefault(message.ClientGuid) == message;

    /// <summary>Whether the server's list contains messages that this one lacks.</summary>
    public bool HasNews(List<GuildChatMessage> current) => FindNews(current).Count > 0;

    /// <summary>Adds what is new in the server's list, which replaces the pending copies of the same messages.</summary>
    /// <param name="current">Sorted by time, the oldest first.</param>
    /// <returns>The new messages.</returns>
    public List<GuildChatMessage> UpdateMessages(List<GuildChatMessage> current)
    {
        var news = FindNews(current);
        foreach (var message in news) _pendingMessages.Remove(message.ClientGuid);
        _messages.AddRange(news);
        return news;
    }

    /// <summary>A message with the same GUID replaces the earlier one.</summary>
    public void AddPendingMessage(GuildChatMessage message)
    {
        _pendingMessages.Remove(message.ClientGuid);
        _pendingMessages.Add(message.ClientGuid, message);
    }

    /// <summary>Removes a message that could not be sent.</summary>
    public void RemovePendingMessage(GuildChatMessage message) => _pendingMessages.Remove(message.ClientGuid);

    /// <summary>Removes the oldest confirmed messages.</summary>
    public void Shorten(int maxMessages)
    {
        if (_messages.Count > maxMessages) _messages.RemoveRange(0, _messages.Count - maxMessages);
    }

    public void Clear()
    {
        _messages.Clear();
        _pendingMessages.Clear();
    }

    /// <summary>The server can insert messages before the last known one. Those before all known ones are older than what the list shows.</summary>
    private List<GuildChatMessage> FindNews(List<GuildChatMessage> current)
    {
        if (_messages is not [.., var last]) return [.. current];
        var known = _messages.Select(static message => message.ClientGuid).ToHashSet();
        var first = current.FindIndex(message => known.Contains(message.ClientGuid));
        if (first >= 0) return [.. current.Skip(first).Where(message => !known.Contains(message.ClientGuid))];
        return current[Math.Max(0, current.FindIndex(message => message.CreateTime.CompareTo(last.CreateTime) >= 0))..];
    }
}
