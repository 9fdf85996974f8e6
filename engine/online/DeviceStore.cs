using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>One text that the server keeps for this installation, whoever is signed in.</summary>
public static class DeviceStore
{
    /// <summary>Empty when none was set.</summary>
    public static Task<string> Get() => Answers.Ask(new GetDeviceText(), static kept => kept.Text);

    public static Task<Done> Set(string text) => Answers.AskIfItFits(new SetDeviceText(text));
}
