namespace Quarnby;

/// <summary>Something that the mentor says. The id is the key of its text and the name of its recording.</summary>
public sealed record FtueLine(string Id, string Fallback)
{
    public void Speak(Action? onFinished = null) => FtueSubtitles.Speak(Id, Fallback, onFinished);
}
