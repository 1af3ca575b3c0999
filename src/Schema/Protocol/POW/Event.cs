namespace QV.Protocol.POW;

public partial class Event
{
    /// <summary>Returns the <see cref="EventType"/>, which is the id of the member that is set, or -1 if none is.</summary>
    public int GetEventType() =>
        Shape.Fields.Where(field => !field.Required && IsSet(field.Member)).Select(field => field.Id).DefaultIfEmpty(-1).Max();
}
