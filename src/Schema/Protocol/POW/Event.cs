namespace QV.Protocol.POW;

public partial class Event
{
    /// <summary>An <see cref="EventType"/>, which is the id of the member that is set; -1 without one.</summary>
    public int GetEventType() =>
        Shape.Fields.Where(field => !field.Required && IsSet(field.Member)).Select(field => field.Id).DefaultIfEmpty(-1).Max();
}
