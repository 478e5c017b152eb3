namespace Vorn.Engine;

/// <summary>Runs callbacks of many owners in a row: a faulty one is logged with its stack and stops nobody else.</summary>
public static class Guard
{
    public static void Call<T>(T owner, Action<T> callback)
    {
        try
        {
            callback(owner);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, owner);
        }
    }

    public static void Call(Action callback) => Call(callback, static call => call());
}
