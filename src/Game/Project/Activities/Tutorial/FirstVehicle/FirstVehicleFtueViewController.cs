/*
 * Runs the popup in which the child picks a free vehicle. Opening it prepares the view and deals a
 * card for each offer whose vehicle is found. A click on a card goes to Select, which marks it,
 * plays its text and voice and reveals the continue button. That button leads to Confirm, which
 * grants the vehicle, puts it on, completes the steps and starts the celebration, whose end hides
 * the popup. The dealt cards and the selected vehicle are what these methods share.
 */
namespace Vorn.Project;

/// <summary>The first vehicle is a present. The child chooses one from a few.</summary>
public sealed class FirstVehicleFtueViewController(
    ScreenViewController screenViewController, ProfileController profileController, FirstVehicleFtueView viewTemplate, GameConfig gameConfig)
{
    private readonly List<(VehicleFtueDisplay Card, string Text, AudioEvent? Voice)> _vehicleDisplays = [];
    private VehicleConfig? _selectedVehicle;

    private FirstVehicleOfferingsFtueConfig Config => gameConfig.Ftue.FirstVehicleOfferingsFtueConfig;

    /// <param name="onGranted">The child has its vehicle; the popup still celebrates.</param>
    public void OpenFirstVehicleFtueView(Action? onGranted) => screenViewController.PopupTemplate(viewTemplate, view =>
    {
        view.SelectionText.Text = Config.OpeningText;
        Config.OpeningVoiceAudio?.PlayOneShot();
        // Also the sign that nothing has been granted yet: Select reads it and Confirm clears it.
        view.ContinueButton.Interactable = true;
        view.ContinueButton.onClick.RemoveAll();
        // Hidden until a card is chosen, so that Confirm has a selected vehicle to grant.
        view.ContinueButton.Entity.SetActive(false);
        view.ContinueButton.onClick.Add(() => Confirm(view, onGranted));
        view.OnCelebrationFinished += () => screenViewController.Hide(view);
        DealCards(view);
    });

    private void DealCards(FirstVehicleFtueView view)
    {
        _vehicleDisplays.Clear();
        var offers = Config.ConfigIdsAndDisplayTextPairs;
        foreach (var (i, offer) in offers.Index())
        {
            var id = offer.VehicleConfigRef?.ItemId;
            var vehicle = gameConfig.GearConfig.GetVehicleConfigOrNull(id);
            if (vehicle == null)
            {
                Log.Warning($"No Vehicle found for Vehicle Config ID: {id}, Vehicle Display-Text: {offer.DisplayTextWhenSelected}. Vehicle won't be displayed.");
                // The fallback comes only at the last offer, and only if no card was dealt before
                // it. With three unknown ids the first two are skipped and the third becomes the
                // fallback; if the first was found, the other two are just skipped.
                if (i < offers.Count - 1 || _vehicleDisplays.Count > 0)
                    continue;
                Log.Warning("No Vehicle found for any VehicleID's in the config, using fallback");
                vehicle = gameConfig.GearConfig.FallbackVehicle!;
            }
            var card = view.InstantiateFirstVehicleFtueDisplay();
            card.SetVehicleConfig(vehicle, gameConfig);
            card.Button.onClick.Add(() => Select(view, vehicle));
            card.SetSelected(false);
            _vehicleDisplays.Add((card, offer.DisplayTextWhenSelected, offer.VehicleSelectVoiceAudio));
        }
    }

    private void Select(FirstVehicleFtueView view, VehicleConfig vehicle)
    {
        // One present is all: the cards are still there while it is celebrated.
        if (!view.ContinueButton.Interactable)
            return;
        // Another Enter takes it; another click only says again what it is.
        if (vehicle == _selectedVehicle && view.ContinueButton.Entity.Active && Focus.TookConfirmation)
        {
            view.ContinueButton.Press();
            return;
        }
        _selectedVehicle = vehicle;
        foreach (var (card, text, voice) in _vehicleDisplays)
        {
            card.SetSelected(card.VehicleConfig == vehicle);
            if (card.VehicleConfig != vehicle)
                continue;
            view.SelectionText.Text = text;
            voice?.PlayOneShot();
        }
        view.ContinueButton.Entity.SetActive(true);
    }

    private void Confirm(FirstVehicleFtueView view, Action? onGranted)
    {
        foreach (var (card, _, _) in _vehicleDisplays)
            (card.VehicleConfig == _selectedVehicle ? card.OnCelebrate : card.OnDisregard).Raise();
        view.OnContinue.Raise();
        // From here on Select ignores clicks, so the choice stays the same while the grant and the
        // celebration run.
        view.ContinueButton.Interactable = false;
        view.SelectionText.Text = Config.SelectionCompletetionText;
        Config.SelectionCompletionAudio?.PlayOneShot();

        // Granted before it is put on, so the gear set does not name a vehicle that the child has
        // yet to receive.
        profileController.AddFreeItem(new(_selectedVehicle!, 1));
        Config.FirstVehicleOfferingFtueId?.Complete();
        Config.SpawnedInFrontOfShopFtueId?.Complete();
        // Before the child may leave the shop: the lesson outside speaks of this vehicle.
        var gear = profileController.Character.CurrentGearSet!.Clone();
        // The change is made on the clone and takes effect through SelectGearSet, not by editing
        // the current set in place.
        gear.Vehicle = _selectedVehicle!.ItemId;
        profileController.Character.SelectGearSet(gear);
        Config.PreShopExitFtueId?.Complete();
        // Called once the item, the gear set and the steps are up to date, so the caller can build
        // on them.
        onGranted?.Invoke();
        view.ContinueButtonClicked();
    }
}
