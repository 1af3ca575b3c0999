using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>The events on the board in this turn, for debugging.</summary>
public sealed class BoardEventQueue(Clock clock)
{
    public List<IBoardEvent> Events { get; } = [];

    public void AddEvent(IBoardEvent boardEvent)
    {
        boardEvent.TimeStamp = (float)clock.Time;
        Events.Add(boardEvent);
    }

    public void Clear() => Events.Clear();

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var boardEvent in Events) text.Append(boardEvent).Append('\n');
        return text.ToString();
    }
}
