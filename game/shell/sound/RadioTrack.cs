namespace Quarnby;

public readonly record struct RadioTrack(string displayName, SoundClip? clip);
