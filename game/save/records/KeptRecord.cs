using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarnby;

/// <summary>A section whose fields this version doesn't know: it holds what the file has, so that no save loses it.</summary>
public abstract class KeptRecord
{
    [JsonExtensionData]
    public Dictionary<string, JsonElement>? unknown;
}
