/*
 * Serves the microphone icon under the resource name UI/ic_voice_mic.
 */
namespace Quarnby.Content;

internal static class VoicePicture
{
    [Resource("UI/ic_voice_mic")]
    private static Sprite Microphone() => Icons.Get("microphone");
}
