/*
 * Offers each project as a form row with `enable` '1'.
 */
import type { Data } from '..'

export const forms = {
  tova_cost_projects: ({ projects }: Data) => projects.map((project) => ({ ...project, enable: '1' })),
}
