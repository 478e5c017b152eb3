namespace Vorn.Project;

/// <summary>Why a new session is asked for.</summary>
public enum SessionActionType
{
    AppStart = 0,
    Deeplink = 1,
    DeleteAccount = 2,
    RegisterActiveAccount = 3,
    SignOut = 4,
    SkipOnboarding = 6,
    MultipleDevicesDetected = 7,
    Unauthorized = 8,
}

/// <param name="LoadProfileGuidOrNull">The child to play with; none leaves the choice to the session.</param>
public readonly record struct StartNewSessionEvent(SessionActionType Action, string? LoadProfileGuidOrNull) : IGameEvent;
