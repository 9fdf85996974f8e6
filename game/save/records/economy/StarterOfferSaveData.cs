namespace Quarnby;

/// <summary>The window of the starter offer; edited in place.</summary>
public sealed class StarterOfferSaveData
{
    public long startUnix; // start of the offer window; 0 = never started
    public bool startVerified; // the start time came from a verified clock
    public bool startedOnLoad; // the window started at a load rather than at the end of the guide in the same run of the game
    public bool toastShown;
    public bool expiredLogged;
}
