using Vorn.Benchmark;

// Measures what the engine promises about speed and prints each value beside its limit.
// Run it as "dotnet run -c Release --project tests/Benchmark", with a screen or under xvfb-run for the drawing part.
// Where the processor draws, LP_NUM_THREADS=0 keeps it on one thread: then the street is measured in work, whatever else is running.
var report = new Report();
if (args is ["goons"])
{
    Crowd.Goons(report);
    return report.Print();
}
if (args is ["street"])
{
    Drawing.Street(report);
    return report.Print();
}
Work.Hooks(report);
Work.Physics(report);
Work.SteadyMemory(report);
Work.Loading(report);
Work.Progress(report);
Crowd.Goons(report);
Play.HudAndMenu(report);
Drawing.Street(report);
return report.Print();
