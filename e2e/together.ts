/** Journeys of many files, one after the other: they share a browser and what the backend has made ready. */
for (const file of (process.env.FILES ?? '').split(',')) require(`../${file}`);
