/*
 * Gathers options from three other categories and passes each call on to them, so that their
 * behaviour is kept in one place.
 */
namespace Vorn.Project;

/// <summary>What is wanted most, in one place.</summary>
public sealed class CommonOptions(ActivitiesOptions activities, ProfileOptions profile, AreaOptions area) : IDebugCategory
{
    public string CategoryName => "0 Common";

    public void Finish_FTUE()
    {
        profile.Finish_FTUE();
        // Comes after the profile has changed, so that the area is built from the new state.
        area.Reload_Area();
    }

    public void Open_Activity_Debug_View() => activities.Open_Activity_Debug_View();
    public void Finish_Today() => activities.Finish_Today();
    public void Unlock_All_Areas() => area.Unlock_All_Areas();
    public void Add_100_Stars() => profile.Add_100_Stars();
    public void Finish_Todays_Pending_Words() => activities.Finish_Todays_Pending_Words();
    public void Expire_Day_Now() => activities.Expire_Day_Now();
}
