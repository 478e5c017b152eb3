using System.Text.Json.Serialization;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.VornBackend;

/// <summary>The first look at an error answer: what kind it is.</summary>
public sealed class BaseErrorType(string? type)
{
    [JsonPropertyName("type")] public string? Type { get; } = type;
}

/// <summary>Whatever the backend or the way to it may answer instead of success.</summary>
public abstract class AppBackEndBaseException : Exception
{
    protected AppBackEndBaseException() { }
    protected AppBackEndBaseException(string message) : base(message) { }
}

/// <summary>An error answer of a known kind, with what the backend says about it.</summary>
public abstract class AppBackEndException<T> : AppBackEndBaseException where T : class
{
    protected AppBackEndException(WebRequest request) : this(Json.Read<T>(request.Text), new FailedRequestData(request)) { }

    private AppBackEndException(T? error, FailedRequestData request) : base($"{error}\n{request}")
    {
        Error = error;
        Request = request;
    }

    public T? Error { get; }
    public FailedRequestData Request { get; }

    public override string ToString() => $"{base.ToString()}, Error: {Error}, Request: {Request}, Message: {Message}";
}

public sealed class DuplicateErrorException(WebRequest request) : AppBackEndException<DuplicateError>(request);

public sealed class ValidationErrorException(WebRequest request) : AppBackEndException<ValidationError>(request);

public sealed class NotFoundErrorException(WebRequest request) : AppBackEndException<NotFoundError>(request);

public sealed class ForbiddenErrorException(WebRequest request) : AppBackEndException<ForbiddenError>(request);

public sealed class UnauthorizedErrorException(WebRequest request) : AppBackEndException<UnauthorizedError>(request);

/// <summary>No connection.</summary>
public sealed class NetworkException : AppBackEndBaseException
{
    public NetworkException() { }
    public NetworkException(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
}

public sealed class ServerErrorException : AppBackEndBaseException
{
    public ServerErrorException() { }
    public ServerErrorException(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
}

/// <summary>An error answer that says nothing we know.</summary>
public sealed class UnknownErrorException : AppBackEndBaseException
{
    public UnknownErrorException() { }
    public UnknownErrorException(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
}

/// <summary>The answer came, but could not be taken in.</summary>
public sealed class DataProcessingErrorException : AppBackEndBaseException
{
    public DataProcessingErrorException() { }
    public DataProcessingErrorException(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
}

/// <summary>A plain download was refused.</summary>
public sealed class ClientErrorException : AppBackEndBaseException
{
    public ClientErrorException() { }
    public ClientErrorException(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
    public long ResponseCode => Request?.ResponseCode ?? 0;
    public string? Error => Request?.Error;
}

/// <summary>Somebody between us and the backend answered, with something else than JSON.</summary>
public sealed class NotJsonResponse : AppBackEndBaseException
{
    public NotJsonResponse() { }
    public NotJsonResponse(FailedRequestData request) : base(request.ExceptionMessage) => Request = request;

    public FailedRequestData? Request { get; }
}
