using Vantorial.Engine;

namespace QV;

/// <summary>Shows a detail of the event that a banner above it follows.</summary>
public abstract class EventInfoElement : Component
{
    /// <param name="eventInfo">Null while the event is not active.</param>
    public abstract void Setup(EventInfo? eventInfo);
}
