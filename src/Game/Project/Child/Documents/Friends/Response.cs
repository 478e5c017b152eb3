namespace Vorn.Project.Storage;

public enum ResponseState { Ok = 0, Failed = 1 }

/// <summary>What a friend function answers.</summary>
public sealed class Response(string? message, ResponseState responseState)
{
    public string? Message { get; } = message;
    public ResponseState ResponseState { get; } = responseState;

    public override string ToString() => $"Message: {Message}, ResponseState: {ResponseState}";
}

/// <summary>Its message is meant for the player.</summary>
public sealed class FriendListUserResolvableException(string message) : Exception(message);
