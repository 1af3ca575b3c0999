using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorial.Engine;

/// <summary>Generated code for reading figures and stages, since reflection would delay the first ones.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web,
    RespectRequiredConstructorParameters = true, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(FigureFile))]
[JsonSerializable(typeof(StageFile))]
internal sealed partial class ArtJson : JsonSerializerContext;
