/*
 * Draws a bar chart with one label for each level on a canvas of fixed size, created after the
 * first render and destroyed with the component.
 */
import { afterNextRender, Component, ElementRef, OnDestroy, viewChild } from '@angular/core';
import { BarController, BarElement, CategoryScale, Chart, LinearScale } from 'chart.js';
import { LEVELS } from '../../framework/level.component';

// Chart.js draws only with registered parts; without the bar controller, creating the chart would
// throw.
Chart.register(BarController, BarElement, CategoryScale, LinearScale);

/** Pupils by level. The server gives no figures for it yet, so the bars stay empty. */
@Component({
  selector: 'app-level-chart',
  template: `
    <canvas #canvas width="880" height="750"></canvas>
  `,
})
export class LevelChartComponent implements OnDestroy {
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: Chart;

  constructor() {
    const ticks = { font: { size: 20 } };
    // The canvas does not exist until the view is rendered, so the chart cannot be created in the
    // constructor itself.
    afterNextRender(() => {
      // Without animation the chart is complete at once, and `responsive: false` keeps the canvas
      // at 880 by 750. The value axis runs from 0 to 10 and grows if a value exceeds 10.
      this.chart = new Chart(this.canvas().nativeElement, {
        type: 'bar',
        data: { labels: LEVELS.map((level) => level.name), datasets: [{ data: [] }] },
        options: {
          animation: false,
          responsive: false,
          scales: { x: { ticks }, y: { ticks, min: 0, suggestedMax: 10 } },
        },
      });
    });
  }

  ngOnDestroy() {
    // The chart is undefined if the component goes before its first render. Destroying it releases
    // what Chart.js holds for the canvas.
    this.chart?.destroy();
  }
}
