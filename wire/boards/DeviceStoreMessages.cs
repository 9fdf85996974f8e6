namespace Quarnby.Wire;

/// <summary>The server keeps one text for each installation.</summary>
[Message(600), MessagePackObject]
public sealed record SetDeviceText([property: Key(0)] string Text) : IRequest<Done>
{
    public bool IsWellFormed() => Limits.IsStorable(Text, Limits.DeviceTextLength);
}

[Message(601), MessagePackObject]
public sealed record GetDeviceText : IRequest<DeviceText>;

/// <param name="Text">Empty when none was set.</param>
[Message(602), MessagePackObject]
public sealed record DeviceText([property: Key(0)] string Text) : IMessage;
