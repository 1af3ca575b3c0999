using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorial.Engine;

/// <summary>
/// An array such as [0.5, 10, 20, "inout"] in the JSON files of figures and stages: a time, up to two values, and a text. A type of its own,
/// since general JSON elements would take 200 bytes for each number.
/// </summary>
[JsonConverter(typeof(Converter))]
internal readonly record struct MotionKey(float Time, float First, float Second, int Values, string? Text)
{
    public float this[int value] => value == 0 ? First : Second;

    internal sealed class Converter : JsonConverter<MotionKey>
    {
        private const int MostNumbers = 3;

        public override MotionKey Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException("a key is an array");
            Span<float> numbers = stackalloc float[MostNumbers];
            var count = 0;
            while (reader.Read() && reader.TokenType == JsonTokenType.Number && count < MostNumbers) numbers[count++] = reader.GetSingle();
            string? text = null;
            if (reader.TokenType == JsonTokenType.String)
            {
                text = reader.GetString();
                reader.Read();
            }
            if (count == 0 || reader.TokenType != JsonTokenType.EndArray) throw new JsonException("a key is a time, one or two values, and a text");
            return new(numbers[0], numbers[1], numbers[2], count - 1, text);
        }

        public override void Write(Utf8JsonWriter writer, MotionKey value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
