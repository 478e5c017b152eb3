/*
 * Checks the switches by which a test disturbs running services: FailNext answers a set number of
 * calls with a status, and Stalled holds calls back until it is cleared.
 */
using System.Net;

namespace Vorn.Services.Tests;

public class SwitchesTests : ServicesTest
{
    [Fact]
    public async Task Calls_fail_and_wait_when_a_test_wants_them_to()
    {
        var device = NewDevice();
        Services.Switches.FailNext(503, count: 2);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await device.Post("/auth/register-anonymous", new { })).Status);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await device.Post("/auth/register-anonymous", new { })).Status);
        Assert.Equal("ok", (await device.Post("/auth/register-anonymous", new { })).Outcome);

        Services.Switches.Stalled = true;
        // Not awaited yet: the timeout below ends just the waiting and leaves the call running, so
        // the same task can finish once Stalled is off.
        var call = device.Get("/account");
        await Assert.ThrowsAsync<TimeoutException>(() => call.WaitAsync(TimeSpan.FromMilliseconds(200)));
        Services.Switches.Stalled = false;
        Assert.Equal("ok", (await call).Outcome);
    }
}
