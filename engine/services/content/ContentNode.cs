using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Quarnby.Engine;

/// <summary>A value in a <see cref="ContentFile"/>. It knows where it stands, and says so when it isn't what is asked for.</summary>
public sealed partial class ContentNode
{
    private readonly JsonElement _json;
    private readonly ContentNode? _parent;

    /// <summary>The field; of the outermost, the file.</summary>
    private readonly string _name = "";

    /// <summary>In a list.</summary>
    private readonly int _index;

    internal ContentNode(string file, JsonElement json) => (_name, _json) = (file, json);

    private ContentNode(ContentNode parent, string name, JsonElement json) => (_parent, _name, _json) = (parent, name, json);

    private ContentNode(ContentNode parent, int index, JsonElement json) => (_parent, _index, _json) = (parent, index, json);

    internal bool IsText => _json.ValueKind == JsonValueKind.String;
    internal bool IsNull => _json.ValueKind == JsonValueKind.Null;
    public string Text => IsText ? _json.GetString()! : throw Fault("should be a text");
    public float Number => _json.ValueKind == JsonValueKind.Number ? _json.GetSingle() : throw Fault("should be a number");
    public bool Flag =>
        _json.ValueKind is JsonValueKind.True or JsonValueKind.False ? _json.GetBoolean() : throw Fault("should be true or false");
    internal Color Color => Color.TryHex(Text) ?? throw Fault("should be a colour such as \"#C8452F\"");

    public IEnumerable<ContentNode> Entries =>
        IsList ? _json.EnumerateArray().Select((entry, i) => new ContentNode(this, i, entry)) : throw Fault("should be a list");

    public IEnumerable<(string Name, ContentNode Value)> Fields =>
        IsRecord
            ? _json.EnumerateObject().Select(one => (one.Name, new ContentNode(this, one.Name, one.Value)))
            : throw Fault("should have fields");

    private bool IsList => _json.ValueKind == JsonValueKind.Array;
    private bool IsRecord => _json.ValueKind == JsonValueKind.Object;

    public ContentNode this[string name] => Find(name) ?? throw Fault($"\"{name}\" is missing");
    public ContentNode this[int index] =>
        IsList && index < _json.GetArrayLength() ? new(this, index, _json[index]) : throw Fault($"should be a list of more than {index}");

    public ContentNode? Find(string name) => IsRecord && _json.TryGetProperty(name, out var found) ? new(this, name, found) : null;

    /// <summary>As a plain record, whose fields are all that it may have.</summary>
    internal T Read<T>()
        where T : class
    {
        try
        {
            return _json.Deserialize<T>(RecordJson.Strict) ?? throw Fault("is empty");
        }
        catch (JsonException failure)
        {
            throw FaultOf(failure);
        }
    }

    public ContentException Fault(string what, Exception? cause = null) => new($"{Where()}: {what}", cause);

    /// <summary>Of a reader that began here.</summary>
    internal ContentException FaultOf(JsonException failure)
    {
        var place = this;
        foreach (Match step in Step().Matches(failure.Path ?? ""))
            place = place.Below(step.Value.Trim('.', '[', ']', '\''));
        return place.Fault(ReasonOf(failure), failure);
    }

    internal static string ReasonOf(JsonException failure) => failure.Message.Split(" Path: ")[0].Split(" LineNumber: ")[0];

    /// <summary>Of a path such as "$.clips['horn'][2].lufs".</summary>
    [GeneratedRegex(@"\['.*?'\]|\[\d+\]|\.[^.\[]+")]
    private static partial Regex Step();

    private ContentNode Below(string step) => IsList ? this[int.Parse(step, CultureInfo.InvariantCulture)] : Find(step) ?? this;

    private string Where()
    {
        if (_parent is null)
            return _name;
        if (!_parent.IsList)
            return $"{_parent.Where()}, {_name}";
        // What an entry says first is what it is known by.
        var knownBy = IsRecord ? _json.EnumerateObject().Select(static one => $" ({one.Value})").FirstOrDefault() : "";
        return $"{_parent.Where()}, entry {_index + 1}{knownBy}";
    }
}
