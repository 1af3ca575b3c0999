namespace Quorvik.Ostrim;

/// <summary>Writes an event as a flat object of its dimensions.</summary>
internal sealed class CustomEventWireConverter : IJsonConverter
{
    public void ConvertToJson(TextWriter writer, object value, JsonSerializer serializer) => serializer.Write(writer, ((CustomEvent)value).Data);

    public object ConvertToObject(Dictionary<string, object?> dictionary, JsonSerializer serializer) => new CustomEvent(dictionary);

    public bool CanConvert(Type type) => type.IsAssignableTo(typeof(CustomEvent));
}
