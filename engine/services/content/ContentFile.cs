using System.Reflection;
using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>A file of content in JSON. What can't be read in it is a <see cref="ContentException"/> that says where it stands.</summary>
public sealed record ContentFile(string Name, string Text)
{
    private static readonly JsonDocumentOptions Layout = new() { AllowTrailingCommas = true, AllowDuplicateProperties = false };

    public ContentNode Root
    {
        get
        {
            try
            {
                return new(Name, JsonElement.Parse(Text, Layout));
            }
            catch (JsonException failure)
            {
                throw new ContentException($"{Name}, line {failure.LineNumber + 1}: {ContentNode.ReasonOf(failure)}", failure);
            }
        }
    }

    public static ContentFile In(Assembly assembly, string name)
    {
        using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
        return new(name, reader.ReadToEnd());
    }

    /// <summary>As plain records, whose fields are all that it may have.</summary>
    public T Read<T>(JsonSerializerOptions? options = null)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(Text, options ?? RecordJson.Strict) ?? throw Root.Fault("is empty");
        }
        catch (JsonException failure)
        {
            throw Root.FaultOf(failure);
        }
    }
}
