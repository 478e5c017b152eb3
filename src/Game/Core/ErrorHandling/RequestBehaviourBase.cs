namespace Vorn.Core.ErrorHandling;

/// <summary>
/// How one call to a service treats its failures: shows that it runs, and by the exact type of a failure logs it, tells the player
/// and runs the call again. Make a new one for each call, since operations may add settings of their own.
/// </summary>
public class RequestBehaviourBase(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI)
{
    private readonly Dictionary<Type, ExceptionConfig> _exceptionConfigs = [];
    private IErrorHandlingUI _errorHandlingUI = errorHandlingUI;
    private IAwaitUI _awaitUI = awaitUI;

    protected static IErrorHandlingUI DefaultErrorHandlingUI => GameLoop.Current.Get<Defaults>().ErrorHandlingUI;
    protected static IAwaitUI DefaultAwaitUI => GameLoop.Current.Get<Defaults>().AwaitUI;

    /// <summary>What the ready-made behaviours show from now on.</summary>
    public static void Initialize(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI)
    {
        var defaults = GameLoop.Current.Get<Defaults>();
        (defaults.ErrorHandlingUI, defaults.AwaitUI) = (errorHandlingUI, awaitUI);
    }

    public RequestBehaviourBase SetupUI(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI)
    {
        _errorHandlingUI = errorHandlingUI;
        _awaitUI = awaitUI;
        return this;
    }

    public RequestBehaviourBase AddExceptionConfigBase<T>(ExceptionConfig config) where T : Exception =>
        _exceptionConfigs.TryAdd(typeof(T), config)
            ? this
            : throw new ArgumentException($"Exception type already added: {typeof(T).FullName}");

    public bool Contains(Type exceptionType) => _exceptionConfigs.ContainsKey(exceptionType);

    /// <param name="callback">Starts one whole attempt; a retry calls it again.</param>
    public virtual async Task<T> ExecuteRequestAsync<T>(Func<Task<T>> callback)
    {
        try
        {
            _awaitUI.Show();
            return await callback();
        }
        catch (Exception failure) when (_exceptionConfigs.TryGetValue(failure.GetType(), out var config))
        {
            await HandleException(failure, config);
            if (!config.HasFlag(ExceptionConfigFlags.Retry))
                throw;
            return await ExecuteRequestAsync(callback);
        }
        finally
        {
            _awaitUI.Hide();
        }
    }

    /// <summary>For a failure that the caller has caught himself: reports it by these settings, once, and swallows it.</summary>
    public Task HandleExceptionWithoutRetry(Exception failure) =>
        _exceptionConfigs.TryGetValue(failure.GetType(), out var config)
            ? HandleException(failure, config)
            : Task.FromException(failure);

    protected async Task HandleException(Exception failure, bool logError, bool showErrorToUser, string? errorMessage, string? optionalErrorButtonText)
    {
        if (logError)
            Log.Exception(failure);
        else
            Log.Warning(failure.ToString());
        if (showErrorToUser)
            await _errorHandlingUI.ShowErrorPopup(string.IsNullOrEmpty(errorMessage) ? failure.Message : errorMessage, optionalErrorButtonText);
    }

    private Task HandleException(Exception failure, ExceptionConfig config) => HandleException(
        failure,
        config.HasFlag(ExceptionConfigFlags.LogError),
        config.HasFlag(ExceptionConfigFlags.ShowErrorToUser),
        config.ErrorMessage,
        config.OptionalErrorButtonText);

    private sealed class Defaults
    {
        public IErrorHandlingUI ErrorHandlingUI { get; set; } = new NoErrorHandlingUI();
        public IAwaitUI AwaitUI { get; set; } = new NoAwaitUI();
    }
}
