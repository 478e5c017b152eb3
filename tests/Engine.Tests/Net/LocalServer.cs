using System.Net;
using System.Net.Sockets;

namespace Vorn.Engine.Tests.Net;

/// <summary>Stands in for a server, at a port of its own.</summary>
public static class LocalServer
{
    /// <param name="address">Without a slash at the end.</param>
    public static HttpListener Start(out string address)
    {
        while (true)
        {
            using var probe = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            address = Reserve(probe);
            probe.Close();
            var server = new HttpListener { Prefixes = { address + "/", address.Replace("127.0.0.1", "localhost") + "/" } };
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException)
            {
                // Another test was faster.
            }
        }
    }

    /// <summary>Takes a port, at which nobody answers as long as the socket is there.</summary>
    public static string Reserve(Socket socket)
    {
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return $"http://127.0.0.1:{((IPEndPoint)socket.LocalEndPoint!).Port}";
    }
}
