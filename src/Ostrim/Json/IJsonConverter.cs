namespace Quorvik.Ostrim;

/// <summary>Gives certain types a JSON form of their own.</summary>
internal interface IJsonConverter
{
    void ConvertToJson(TextWriter writer, object value, JsonSerializer serializer);

    object ConvertToObject(Dictionary<string, object?> dictionary, JsonSerializer serializer);

    bool CanConvert(Type type);
}
