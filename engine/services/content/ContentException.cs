namespace Quarnby.Engine;

/// <summary>A mistake in a file of content. Its message begins with the file, the entry and the field.</summary>
public sealed class ContentException(string message, Exception? cause = null) : Exception(message, cause);
