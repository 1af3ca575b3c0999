using Vantorial.Engine;

namespace QV;

/// <summary>Shows something of an event that a banner above it follows.</summary>
public abstract class EventInfoElement : Component
{
    /// <param name="eventInfo">None while it doesn't take place.</param>
    public abstract void Setup(EventInfo? eventInfo);
}
