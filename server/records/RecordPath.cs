namespace Quarnby.Server;

/// <summary>A place in the database, such as <c>chat/config/enabled</c>.</summary>
internal readonly record struct RecordPath
{
    /// <summary>Sorts after every key.</summary>
    public const string LastKey = "\U0010FFFF";

    private readonly string _text;

    private RecordPath(string text) => _text = text;

    public string[] Steps => _text.Split('/');
    public string Key => _text[(_text.LastIndexOf('/') + 1)..];
    public RecordPath Parent => new(_text[..Math.Max(0, _text.LastIndexOf('/'))]);

    /// <summary>Null for a text that is no path.</summary>
    public static RecordPath? Parse(string? text) =>
        text?.Split('/', Limits.StepsPerPath + 1) is { Length: <= Limits.StepsPerPath } steps && steps.All(RecordKey.IsValid)
            ? new(text)
            : null;

    /// <summary>For steps that are known to be keys.</summary>
    public static RecordPath Of(params ReadOnlySpan<string> steps) => new(string.Join('/', steps));

    public RecordPath Child(string key) => new($"{_text}/{key}");

    public override string ToString() => _text;
}
